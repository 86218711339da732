/*
 * Declares a table from a list: the table first, then its fields in order, dynamic kinds through
 * DEDYFD and others through DSFLD.
 */
#include "database/define.h"

#include "database/dynarray.h"

void defineTable(const TableDefinition& definition) {
  DSTAB(definition.table.name(), JINIT, definition.description);
  for (const FieldDefinition& field : definition.fields) {
    const FieldForm& form = field.form;
    if (form.kind == JCARD || isDynamicKind(form.kind))
      DEDYFD(field.name.name(), form.kind, field.description);
    else
      DSFLD(field.name.name(), form.kind, form.shape, field.description);
  }
}
