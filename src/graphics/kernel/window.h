// window.h
//
// Window and viewport: which part of the drawing is shown, and where on the page.
//
//     VPORT({0, 1, 0, 0.7f});        // normalised device coordinates: 0 to 1 is the whole page
//     WINDW({0, 100, 0, 50});        // the coordinates that are shown there
//
// User coordinates go through the current transformation (transform.h) to window coordinates, and these through
// window and viewport to normalised device coordinates (NDC). A side shorter than 1e-6 is refused with warning 15.

#pragma once

#include <array>

struct Point3 {
  float x = 0;
  float y = 0;
  float z = 0;
};

void WINDW(const std::array<float, 4>& limits);  // x low, x high, y low, y high
void WINDW3(const std::array<float, 6>& limits); // the same with z
void VPORT(const std::array<float, 4>& limits);  // ends an open picture; takes effect with the next one

// 1: what lies outside the window is cut off. 0 (the start): nothing is.
void CLICTL(int on);

std::array<float, 6> DATWIN(); // limits of the window
Point3 DATUSR();               // the current point in user coordinates; 0 while no picture is open

Point3 USRWIN(Point3 user);
Point3 WINUSR(Point3 window); // error 50 when the transformation has no inverse
Point3 NDCWIN(Point3 ndc);
Point3 WINNDC(Point3 window);
