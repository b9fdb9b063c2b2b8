import type { Shell } from '#shell/kernel/shell.ts';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import type { TalkSide } from '../discussion/entry.ts';

/**
 * Opens a business or one of its products. They lead back to where the first of several was opened, and from a product to
 * the category in which it was found.
 */
export function openBusiness(shell: Shell, target: BusinessLinkTarget, talk?: TalkSide): Promise<boolean> {
  const from = placeBehind(shell);
  const isInside = from.view === 'businessProfile' || from.view === 'businessProduct';
  const returnTo = isInside ? from.returnTo : from;
  const isSame = isInside && from.target.businessSlug.toLowerCase() === target.businessSlug.toLowerCase();
  const foundIn = isSame ? (from.target.categoryId ?? from.foundIn) : undefined;
  const isFromOutside = from.view === 'businessProduct' ? from.isFromOutside : !isInside;
  const way = { ...(returnTo && { returnTo }), ...(foundIn && { foundIn }), ...(isFromOutside && { isFromOutside }) };
  if (target.productSlug) {
    return shell.navigation.open({ view: 'businessProduct', target, ...way, ...(talk && { talk }) });
  }
  const wanted = { ...(foundIn && { categoryId: foundIn }), ...target };
  return shell.navigation.open({ view: 'businessProfile', target: wanted, ...(returnTo && { returnTo }) });
}
