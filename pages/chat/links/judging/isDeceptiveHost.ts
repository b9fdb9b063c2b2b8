import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { decodePunycode } from './decodePunycode.ts';

const { hostname: ownHost } = new URL(serviceWebOrigin);
const latin = /\p{Script=Latin}/u;
const foreign = /[\p{Script=Cyrillic}\p{Script=Greek}\p{Script=Armenian}\p{Script=Cherokee}]/u;
/** Letters of other scripts that look like Latin ones. */
const lookalikes = /^[\d\-асԁеһіјӏоԛрѕԝхуԍνοαικρυτχѵ]+$/u;
/** Latin letters of phonetics: they look like "a", "g" or "i", or like small capitals, and hardly any language writes them. */
const phonetic = /[ɑɡɩɢɪɴʀʏʙʜʟ\u1d00-\u1d2b]/u;
/** Signs that look like a slash, and blanks: the name seems to end there, though it goes on. */
const seemingEnd = /[^\p{L}\p{M}\p{N}.-]|[\p{Default_Ignorable_Code_Point}\u3033]/u;

/**
 * Whether people may take an address for another one: it names the service without belonging to it, mixes scripts that
 * look alike, or isn't where its letters and digits say.
 */
export function isDeceptiveHost(address: string, hostname: string): boolean {
  const written = /^https?:\/\/(\[[^\]]*\]|[^/?#:]*)/i.exec(address)?.[1]?.toLowerCase().replace(/\.$/, '') ?? '';
  const host = hostname.replace(/\.$/, '');
  if (host.includes(ownHost) && host !== ownHost && !host.endsWith(`.${ownHost}`)) return true;
  if (/^[\x21-\x7e]*$/.test(written)) {
    const labels = host.split('.').map(label => (label.startsWith('xn--') ? decodePunycode(label) : label));
    return written !== host || someLooksLatin(labels);
  }
  const isDressedUp = written.normalize('NFKC') !== written.normalize('NFC');
  return isDressedUp || seemingEnd.test(written) || someLooksLatin(written.split('.'));
}

function someLooksLatin(labels: readonly string[]): boolean {
  const end = labels.at(-1) ?? '';
  // As ".рф" does: nobody takes such an address for a Latin one.
  const endsForeign = foreign.test(end) && !lookalikes.test(end);
  return labels.some(
    label =>
      phonetic.test(label) || (foreign.test(label) && (latin.test(label) || (lookalikes.test(label) && !endsForeign))),
  );
}
