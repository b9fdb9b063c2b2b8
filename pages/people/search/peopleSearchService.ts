import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { isSafeMediaUrl } from '#ui/media/isSafeMediaUrl.ts';

export interface PersonSearchResult {
  readonly userId: string;
  readonly username: string;
  readonly displayName: string;
  readonly avatarUrl?: string;
  /** Whether they take friend requests from the signed-in person. */
  readonly friendRequestAllowed: boolean;
  readonly isFriend: boolean;
}

export type PeopleFound = ServiceResult<readonly PersonSearchResult[]>;

const mostPeople = 20;
/** People delete a letter and write it again. */
const lifetime = 350;
const usernameForm = /^[a-z0-9._-]{3,32}$/;

/** Undefined for what is too short to search. */
export function normalizeIdentityQuery(text: string): string | undefined {
  const query = text.trim().replaceAll(/\s+/g, ' ').slice(0, 80);
  return query.length < 2 ? undefined : query;
}

const invalid = failure('INVALID_INPUT');
const unavailable = failure('UNAVAILABLE', 'People could not be searched.');

export function createPeopleSearchService(
  { userId: ownId }: Pick<Shell, 'userId'>,
  { getClient, requests }: Pick<ServiceBackend, 'getClient' | 'requests'>,
) {
  function readPeople(rows: unknown, most: number): PersonSearchResult[] | undefined {
    if (!Array.isArray(rows) || rows.length > most) return undefined;
    const people = rows.map(readPerson);
    if (!people.every(person => person !== undefined)) return undefined;
    const found = new Map(people.toReversed().map(person => [person.userId, person]));
    return people.filter(person => person.userId !== ownId && found.get(person.userId) === person);
  }

  return {
    /** Finds people by a part of their name, or by the beginning of their username. */
    async searchByIdentity(text: string): Promise<PeopleFound> {
      const identity_query = normalizeIdentityQuery(text);
      if (!identity_query) return invalid;
      return ask(
        getClient,
        client =>
          requests.share(`people-search:${toKey(identity_query)}`, lifetime, async () =>
            client.rpc('search_people_by_identity', { identity_query }),
          ),
        unavailable,
        rows => readPeople(rows, mostPeople),
      );
    },

    /** Finds the one person who has this username, if there is one. */
    async lookupByUsername(text: string): Promise<PeopleFound> {
      const username_query = text.trim().replace(/^@/, '').toLowerCase();
      if (!usernameForm.test(username_query)) return invalid;
      return ask(
        getClient,
        client => client.rpc('lookup_person_by_username', { username_query }),
        unavailable,
        rows => {
          const people = readPeople(rows, 1);
          return people?.every(({ username }) => username === username_query) ? people : undefined;
        },
      );
    },
  };
}

export const peopleSearchService = kept('peopleSearchService', shell =>
  createPeopleSearchService(shell, serviceBackend),
);

/** Searches that can't find different people share an answer. */
const toKey = (text: string) => text.replace(/^@/, '').replaceAll(/[Iİı]/g, 'i').toLowerCase();

/** Undefined for a row that isn't whole: one that can't be trusted casts doubt on the others. */
function readPerson(row: unknown): PersonSearchResult | undefined {
  if (!isRecord(row)) return undefined;
  const { user_id: userId, username, display_name: displayName, avatar_url: avatarUrl } = row;
  const { friend_request_allowed: friendRequestAllowed, is_friend: isFriend } = row;
  const isWhole =
    isUuid(userId) &&
    typeof username === 'string' &&
    usernameForm.test(username) &&
    typeof displayName === 'string' &&
    displayName.trim() !== '' &&
    typeof friendRequestAllowed === 'boolean' &&
    typeof isFriend === 'boolean';
  if (!isWhole) return undefined;
  const picture = typeof avatarUrl === 'string' && isSafeMediaUrl(avatarUrl) ? { avatarUrl } : {};
  return { userId, username, displayName, friendRequestAllowed, isFriend, ...picture };
}
