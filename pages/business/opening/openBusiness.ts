import type { Shell } from '#shell/kernel/shell.ts';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import type { Place } from '#shell/navigation/places.ts';

/** Opens a business or one of its products. They lead back to where the first of several was opened. */
export function openBusiness(shell: Shell, target: BusinessLinkTarget): Promise<boolean> {
  const from = placeBehind(shell);
  const isInside = from.view === 'businessProfile' || from.view === 'businessProduct';
  const returnTo: Place | undefined = isInside ? from.returnTo : from;
  const view = target.productSlug ? 'businessProduct' : 'businessProfile';
  return shell.navigation.open({ view, target, ...(returnTo && { returnTo }) });
}
