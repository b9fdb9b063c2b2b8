import type { PostgrestError } from '@supabase/supabase-js';
import { isRateLimitError } from '#account/auth/rateLimitError.ts';
import { isSafeMediaUrl } from '#chat/files/isSafeMediaUrl.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';

interface FoundPerson {
  readonly userId: string;
  readonly username: string;
  readonly displayName: string;
  readonly avatarUrl?: string;
  /** Whether they take friend requests from the signed-in person. */
  readonly friendRequestAllowed: boolean;
  readonly isFriend: boolean;
}

export type PeopleSearchCode =
  'INVALID_INPUT' | 'UNAVAILABLE' | 'AUTH_REQUIRED' | 'REGIONAL_SAFETY_DENIED' | 'RATE_LIMITED';

export type PeopleSearchResult =
  | { readonly ok: true; readonly people: readonly FoundPerson[] }
  | { readonly ok: false; readonly code: PeopleSearchCode };

const mostPeople = 20;
/** People delete a letter and write it again. */
const lifetime = 350;
const usernameForm = /^[a-z0-9._-]{3,32}$/;

/** Undefined for what is too short to search. */
export function normalizeIdentityQuery(text: string): string | undefined {
  const query = text.trim().replaceAll(/\s+/g, ' ').slice(0, 80);
  return query.length < 2 ? undefined : query;
}

const refuse = (code: PeopleSearchCode) => ({ ok: false, code }) as const;

export function createPeopleSearch(
  { userId: ownId }: Pick<Shell, 'userId'>,
  { getClient, requests }: Pick<ServiceBackend, 'getClient' | 'requests'>,
) {
  async function ask(procedure: string, args: Record<string, string>, most: number): Promise<PeopleSearchResult> {
    const client = getClient();
    if (!client) return refuse('UNAVAILABLE');
    const key = `people-search:${procedure}:${Object.values(args).map(toKey)}`;
    const { data, error } = await requests.share(key, lifetime, async () => client.rpc(procedure, args));
    if (error) return refuse(explain(error));
    const people = Array.isArray(data) && data.length <= most ? data.map(readPerson) : [undefined];
    if (!people.every(person => person !== undefined)) return refuse('UNAVAILABLE');
    const found = new Map(people.toReversed().map(person => [person.userId, person]));
    return {
      ok: true,
      people: people.filter(person => person.userId !== ownId && found.get(person.userId) === person),
    };
  }

  return {
    /** Finds people by a part of their name, or by the beginning of their username. */
    async searchByIdentity(text: string): Promise<PeopleSearchResult> {
      const query = normalizeIdentityQuery(text);
      return query ? ask('search_people_by_identity', { identity_query: query }, mostPeople) : refuse('INVALID_INPUT');
    },

    /** Finds the one person who has this username, if there is one. */
    async lookupByUsername(text: string): Promise<PeopleSearchResult> {
      const username = text.trim().replace(/^@/, '').toLowerCase();
      if (!usernameForm.test(username)) return refuse('INVALID_INPUT');
      const answer = await ask('lookup_person_by_username', { username_query: username }, 1);
      return answer.ok && answer.people.some(person => person.username !== username) ? refuse('UNAVAILABLE') : answer;
    },
  };
}

export const peopleSearch = kept('peopleSearch', shell => createPeopleSearch(shell, serviceBackend));

/** Searches that can't find different people share an answer. */
const toKey = (text: string) => text.replace(/^@/, '').replaceAll(/[Iİı]/g, 'i').toLowerCase();

function explain(error: PostgrestError): PeopleSearchCode {
  if (error.message.includes('REGIONAL_SAFETY_DENIED')) return 'REGIONAL_SAFETY_DENIED';
  if (isRateLimitError(error)) return 'RATE_LIMITED';
  return error.code === 'PGRST301' ? 'AUTH_REQUIRED' : 'UNAVAILABLE';
}

/** Undefined for a row that isn't whole: one that can't be trusted casts doubt on the others. */
function readPerson(row: unknown): FoundPerson | undefined {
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
