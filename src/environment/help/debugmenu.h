// debugmenu.h
//
// Switches for whoever looks for a fault, in a menu that the menu description offers:
//
//     # DEBUG CALLBACK ALL OFF FROM-GLIMRA OK
//       Header   calls of callbacks are told: Off, Error, All
//       XSPr     what the buffer's binding could not do is told: Off, Error, All
//       Buffer   the data buffer is printed before a call ("From Glimra"), after it ("To Glimra"), or both ("All")
//
//     # DEBUG HIDDEN                  hides the menu; VISIBLE, from a command file, shows it again

#pragma once

// Registers GlDebugVisCbk and GlDebugCbkCbk. Once, at start.
void GlDebugRegister();
