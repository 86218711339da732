// sn_curves.cpp

#include "envfatigue/sn_curves.h"

void storeSnCurve(db::Row row, const SnCurve& curve) {
  row.put(SNC::NAM, curve.name);
  row.put(SNC::TXT, curve.text);
  row.put(SNC::TYP, curve.type);
  row.put(SNC::OPT, curve.tails);
  row.put(SNC::PAR, curve.parameters);
  row.put(SNC::THI, curve.thickness);
  // Databases of older versions have no field for it.
  if (SNC::SLK.defined()) row.put(SNC::SLK, curve.deviation);
}
