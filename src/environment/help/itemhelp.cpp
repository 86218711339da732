/*
 * Prints the help on one item: its own text first and then, if it works like a menu, a subheading
 * and text for the offered items that have help keys. The result is true only when GlHelpPrint
 * answers noMore for the item's own text.
 */
#include "environment/help/help.h"
#include "environment/items/item.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/tokens.h"

#include <algorithm>

bool GlHelpItem(bool lineMode, const GlItem& item) {
  const auto heading = [&](const std::string& label) { GlHelpSubheading(lineMode ? GlTtyLabelWord(label) : label); };
  // A button without keys of its own borrows those of the choice box it stands in.
  const bool isExplainedAbove = item.helpKey.empty() && item.parent && GlItemIsChoiceBox(*item.parent);
  const StrList& keys = isExplainedAbove ? item.parent->helpKey : item.helpKey;
  if (item.type == GlItemType::Matrix && keys.size() > 1) {
    for (std::size_t i = 0; i < std::min(keys.size(), item.label.size() - 1); i++) {
      heading(item.label[i + 1]); // label[0] is that of the matrix
      GlHelpPrint(lineMode, std::span(&keys[i], 1));
    }
    return false;
  }
  if (!keys.empty() && GlHelpPrint(lineMode, keys) == GlHelpResult::noMore) return true;
  if (!GlTtyIsMenuLike(item)) return false;

  std::vector<const GlItem*> offered;
  for (const auto& child : item.children)
    if (const GlItem* meant = GlItemOfferedFor(*child);
        GlTtyOffered(meant) && !meant->helpKey.empty() && !(lineMode && GlItemIsTransparent(*meant)))
      offered.push_back(meant);
  for (std::size_t i = 0; i < offered.size(); i++) {
    heading(offered[i]->labelText());
    // Neighbours with equal keys share one text: keys A, A, B give two headings, text A, a heading
    // and text B.
    const bool sharesText = i + 1 < offered.size() && offered[i + 1]->helpKey == offered[i]->helpKey;
    if (!sharesText) GlHelpPrint(lineMode, offered[i]->helpKey);
  }
  return false;
}
