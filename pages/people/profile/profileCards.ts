import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const PROFILE_CARD_KEYS = ['activity', 'timeline', 'clips', 'broadcasts', 'channels'] as const;
export type ProfileCardName = (typeof PROFILE_CARD_KEYS)[number];

/** In the order in which they are offered. */
export const PROFILE_CARD_AUDIENCES = ['everyone', 'friends', 'followers', 'only_me'] as const;
export type Audience = (typeof PROFILE_CARD_AUDIENCES)[number];

export const PROFILE_COUNT_KEYS = ['followers', 'friends', 'following'] as const;
type ProfileCount = (typeof PROFILE_COUNT_KEYS)[number];

/** What this viewer may see of somebody; the rest is missing. Owners learn whom they show each card to. */
export interface ProfileActivityCardSet {
  readonly cards: Readonly<Partial<Record<ProfileCardName, Audience | true>>>;
  readonly counts: Readonly<Partial<Record<ProfileCount, number>>>;
  /** How much somebody wrote on which day. */
  readonly activity: readonly { readonly date: string; readonly posts: number }[];
}

/** For a page whose cards couldn't be read. */
export const noCards: ProfileActivityCardSet = { cards: {}, counts: {}, activity: [] };

const readFailed = failure('PROFILE_CARDS_FAILED', 'The cards of a profile could not be read.');
const changeFailed = failure('PROFILE_CHANGE_FAILED', 'The audience of a card was not stored.');

const isDay = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value) && !Number.isNaN(Date.parse(value));

export function readProfileCards(reply: unknown, isOwn: boolean): ProfileActivityCardSet | undefined {
  if (!isRecord(reply) || !isRecord(reply.cards) || !isRecord(reply.counts)) return undefined;
  const { cards, counts, activity } = reply;
  const isShown = (name: ProfileCardName) =>
    isOwn ? PROFILE_CARD_AUDIENCES.some(word => word === cards[name]) : cards[name] === true;
  const days = isShown('activity') && Array.isArray(activity) ? activity.filter(isRecord) : [];
  return {
    cards: Object.fromEntries(PROFILE_CARD_KEYS.filter(isShown).map(name => [name, cards[name]])),
    counts: Object.fromEntries(
      PROFILE_COUNT_KEYS.filter(name => isCount(counts[name])).map(name => [name, counts[name]]),
    ),
    activity: days.flatMap(({ date, posts }) => (isDay(date) && isCount(posts) && posts > 0 ? [{ date, posts }] : [])),
  };
}

const createProfileCardService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  readProfileActivityCards: (target_user_id: string, isOwn: boolean): Promise<ServiceResult<ProfileActivityCardSet>> =>
    ask(
      getClient,
      client => client.rpc('read_profile_activity_cards', { target_user_id }),
      readFailed,
      (reply: unknown) => readProfileCards(reply, isOwn),
    ),
  setProfileCardAudience: (card_key: ProfileCardName, audience_key: Audience): Promise<ServiceResult> =>
    ask(
      getClient,
      client => client.rpc('set_my_profile_card_audience', { card_key, audience_key }),
      changeFailed,
      (stored: unknown) => stored === audience_key || undefined,
    ),
});

export const profileCardService = createProfileCardService(serviceBackend);
