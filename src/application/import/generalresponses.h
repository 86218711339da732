// generalresponses.h
//
// General responses are results of a structural model: the stress in a point, the displacement of a node.

#pragma once

#include <string>

// What a response is, in words:
//     type  1 displacement, 2 velocity, 3 acceleration      "Dis_Z_Node_7"
//           4 stress, 5 strain                              "SIGXX_Element_12_StrPt_3"
//           6 sectional force                               "MXX_Element_4_Section_2"
//           7 nodal force                                   "MY_Node_101"
// place is the number of the node or element, part that of the stress point or section.
std::string RSGRNM(int type, int component, int place, int part);

// The short name of a component, counted from 1: "SIGXX". One that does not exist gets a name of its own, "COMP40",
// with a message and status -2; an unknown type has status -1.
struct ComponentName {
  std::string name;
  int status = 0;
};
ComponentName CMPNAM(int type, int component);
