import { readInAppLink } from '#chat/links/inAppLink.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import type { PublicAddressNames } from '../addresses/publicAddress.ts';

/** What stands around a link in a sentence. */
const punctuation = /^[("'<«„“]+|[)"'>»“”.,;:!?…]+$/g;

const splitWords = (text: string) => text.trim().split(/\s+/);
const readPlaces = (text: string) =>
  splitWords(text).map(word => readInAppLink(word.replaceAll(punctuation, ''))?.place);

/** The code in what somebody pasted: a bare one, a link with or without its scheme, or a sentence with a link in it. */
export function readInviteCode(text: string): string | null {
  const words = splitWords(text);
  const link = readPlaces(text).find(place => place?.type === 'invite');
  const code = link?.code ?? (words.length === 1 ? words[0]! : '');
  return /^[\w-]{8,64}$/.test(code) ? code : null;
}

/** People also pass on the address where a community is found. */
export const readCommunityAddress = (text: string): PublicAddressNames | undefined =>
  readPlaces(text).find(place => place?.type === 'publicAddress');

export const buildInviteLink = (code: string): string =>
  `${isWebRuntime() ? `${serviceWebOrigin}/` : 'zuvan://'}invite/${code}`;
