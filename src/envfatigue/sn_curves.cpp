// sn_curves.cpp

#include "envfatigue/sn_curves.h"

void storeSnCurve(db::Row row, const SnCurve& curve) {
  row.put(snc::name, curve.name);
  row.put(snc::text, curve.text);
  row.put(snc::type, curve.type);
  row.put(snc::tails, curve.tails);
  row.put(snc::parameters, curve.parameters);
  row.put(snc::thickness, curve.thickness);
  if (snc::deviation.defined()) row.put(snc::deviation, curve.deviation);
}
