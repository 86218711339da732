// dates.h
//
// Date and time as the database keeps them: "05-MAR-14 14:07:59", packed into 5 words.

#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace ds {

std::string dateAndTime();
void putDate(std::span<std::int32_t> words); // now

} // namespace ds
