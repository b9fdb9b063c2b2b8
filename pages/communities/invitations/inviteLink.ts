import { readInAppLink } from '#chat/links/inAppLink.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';

/** The code in what somebody pasted: a bare one, or a link with or without its scheme. Null when there is none. */
export function readInviteCode(text: string): string | null {
  const link = readInAppLink(text.trim());
  const code = link?.place.type === 'invite' ? link.place.code : text.trim();
  return /^[\w-]{8,64}$/.test(code) ? code : null;
}

export const buildInviteLink = (code: string): string =>
  `${isWebRuntime() ? `${serviceWebOrigin}/` : 'zuvan://'}invite/${code}`;
