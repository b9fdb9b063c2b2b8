import { readInAppLink } from '#chat/links/inAppLink.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';

/** What stands around a link in a sentence. */
const punctuation = /^[("'<«„“]+|[)"'>»“”.,;:!?…]+$/g;

/** The code in what somebody pasted: a bare one, a link with or without its scheme, or a sentence with a link in it. */
export function readInviteCode(text: string): string | null {
  const words = text.trim().split(/\s+/);
  const places = words.map(word => readInAppLink(word.replaceAll(punctuation, ''))?.place);
  const link = places.find(place => place?.type === 'invite');
  const code = link?.code ?? (words.length === 1 ? words[0]! : '');
  return /^[\w-]{8,64}$/.test(code) ? code : null;
}

export const buildInviteLink = (code: string): string =>
  `${isWebRuntime() ? `${serviceWebOrigin}/` : 'zuvan://'}invite/${code}`;
