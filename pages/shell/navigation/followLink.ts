import { isDeepLinkKindEnabled } from '#core/config/releaseGates.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import { type Addition, add, slot } from '../kernel/slot.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import { systemText } from '../notices/systemText.ts';

type Kind = PlaceLink['type'];
type Follow<Type extends Kind> = (shell: Shell, link: Extract<PlaceLink, { type: Type }>) => boolean | Promise<boolean>;

const followers = slot<{ readonly type: Kind; readonly follow: Follow<Kind> }>('linkFollowers');

/** For whoever owns the place: goes where links of this kind lead. Answers whether people got there, and tells them why not. */
export const followLink = <Type extends Kind>(type: Type, follow: Follow<Type>): Addition =>
  add(followers, 0, { type, follow: follow as unknown as Follow<Kind> });

/** Leads people where a link points. Answers whether they got there; if not, they have been told why. */
export async function openDeepLink(shell: Shell, link: PlaceLink): Promise<boolean> {
  // It only brings the application forward.
  if (link.type === 'authOpen') return true;
  const follower = shell.features.entriesOf(followers).find(({ type }) => type === link.type);
  if (follower && isDeepLinkKindEnabled(link.type)) return follower.follow(shell, link);
  pushToast(systemText('system.unsupportedDestination'), 'error');
  return false;
}
