import { hasOnlyParameters } from './linkQuery.ts';

const uuid = [8, 4, 4, 4, 12].map(digits => `[\\dA-Fa-f]{${digits}}`).join('-');
const businessId = /^[\da-f]{8}-[\da-f]{4}-[1-8][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i;
const businessSlug = /^[a-z\d][\w-]{0,127}$/i;
const invite = /^[\da-f]{64}$/i;
const country = /^[a-z]{2}$/i;

/** By host, the paths that are served: S stands for a safe segment, N for a person's name, which may have dots, U for an id. */
const paths: Record<string, string[]> = {
  user: ['U'],
  clips: ['U'],
  events: ['U'],
  event: ['U'],
  community: ['S', 'S/channel/S', 'S/channel/S/message/S'],
  radio: ['S/session/S'],
  podcast: ['S/episode/S'],
  invite: ['S'],
  dm: ['S'],
  'live-now': ['S'],
  profile: ['N'],
  settings: [''],
  friends: [''],
  meeting: [
    'S/room/S',
    'S/room/S/session/S',
    'S/channel/S/room/S',
    'S/channel/S/room/S/session/S',
    'S/channel/S/room/S/chat',
    'S/channel/S/room/S/chat/message/S',
    'S/channel/S/room/S/session/S/chat',
    'S/channel/S/room/S/session/S/chat/message/S',
  ],
};

const patterns = new Map(
  Object.entries(paths).map(([host, forms]) => [
    host,
    new RegExp(
      `^(?:${forms.join('|').replaceAll('S', '[\\w-]{1,128}').replaceAll('N', '(?!\\.)[\\w.-]{1,128}').replaceAll('U', uuid)})$`,
    ),
  ]),
);

/** `zuvan://` links to something in the product. */
export function isResourceLink({ host, search, searchParams }: URL, segments: string[]): boolean {
  if (host === 'business') return isBusinessLink(segments, searchParams);
  if (!patterns.get(host)?.test(segments.join('/'))) return false;
  if (host !== 'meeting') return !search;
  if (!hasOnlyParameters(searchParams, 'invite')) return false;
  return !searchParams.has('invite') || (invite.test(searchParams.get('invite')!) && !segments.includes('chat'));
}

function isBusinessLink([account, products, product, ...more]: string[], query: URLSearchParams): boolean {
  const optional = (name: string, pattern: RegExp) => !query.has(name) || pattern.test(query.get(name)!);
  if (!account || more.length || !businessSlug.test(decodeURIComponent(account).replace(/^@/, ''))) return false;
  if (products === undefined) return hasOnlyParameters(query, 'category') && optional('category', businessId);
  return (
    products === 'products' &&
    product !== undefined &&
    businessSlug.test(decodeURIComponent(product)) &&
    hasOnlyParameters(query, 'variant', 'country') &&
    optional('variant', businessId) &&
    optional('country', country)
  );
}
