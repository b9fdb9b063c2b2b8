/*
 * Searches for people to mention, finds out who stands behind the handles in a text, and stores
 * who may mention somebody. Both lookups go through a shared request store, keyed by what was
 * asked, so repeated questions are answered once. Handles are gathered into batches, and what
 * comes back is written to the identity cache, where readers find it, instead of being returned.
 * Rows from the backend are read field by field, and those without the needed ids are dropped.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { normalizePublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { extractMentionHandles } from '#core/messaging/mentions.ts';
import { createBatch } from '#core/state/createBatch.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type MentionIdentity, type MentionIdentityCache, mentionIdentityCache } from './mentionIdentityCache.ts';

/** Where somebody is mentioned decides who hears of it. */
export type MentionSurface = 'public' | 'private' | 'secret' | 'dm';

export interface MentionContext {
  readonly communityId?: string | undefined;
  readonly channelId?: string | undefined;
  readonly surface: MentionSurface;
}

/** Somebody whom the writer may mean. */
export interface MentionCandidate {
  readonly userId: string;
  readonly handle: string;
  readonly displayName: string;
  /** 1 for a friend, 2 for a member of the community, 3 for anybody else. */
  readonly rank: number;
  /** Given when this person won't hear of the mention. */
  readonly noteCode: string | null;
}

export interface MentionClient {
  /** Friends come first. Nobody when it fails. */
  searchMentionCandidates(prefix: string, context: MentionContext): Promise<readonly MentionCandidate[]>;
  /** Finds out who is named in a text; `mentionIdentityCache` knows them afterwards. */
  resolveMentionHandles(body: string): Promise<void>;
  setMentionNotificationPreferences(
    audience: 'everyone' | 'following_friends' | 'nobody',
    inAppDesktop: boolean,
    email: boolean,
  ): Promise<ServiceResult>;
}

interface MentionClientNeeds extends Pick<ServiceBackend, 'getClient' | 'requests'> {
  readonly identities: MentionIdentityCache;
}

const keptFor = 30_000;
const refused = failure('MENTION_CHOICES_FAILED', 'Who may mention somebody could not be stored.');
/**
 * One to 24 characters, the first a letter or digit. Anything else, such as "_b" or nothing at
 * all, is answered without a request.
 */
const searchable = /^[a-z\d][a-z\d._]{0,23}$/;

export function createMentionClient({ getClient, requests, identities }: MentionClientNeeds): MentionClient {
  // Gives undefined when there is no client or the answer holds no data. Callers take anything but
  // an array for a failure.
  const call = async (...[procedure, args]: Parameters<SupabaseClient['rpc']>): Promise<unknown> =>
    (await getClient()?.rpc(procedure, args))?.data;

  /** The messages of a screen appear together, so whoever they name is asked for together. */
  const resolveHandles = createBatch(async handles => {
    const rows = await call('resolve_mention_handles_v1', { raw_handles: handles });
    // False marks the whole batch as failed, and `cacheIf: Boolean` below keeps such an answer
    // from being stored, so the next text asks again.
    if (!Array.isArray(rows)) return false;
    // Stored before the batch answers, so whoever awaits the lookup can read the cache right after
    // it.
    identities.putMany(rows.filter(isRecord).flatMap(readIdentity));
    return true;
  });

  return {
    searchMentionCandidates(prefix, { communityId, channelId, surface }) {
      // The check and the key use the normalized form, so spellings that differ only in what
      // normalizing removes share an answer. The procedure gets the prefix as it was typed.
      const wanted = normalizePublicIdentifier(prefix);
      if (!searchable.test(wanted)) return Promise.resolve([]);
      // Whatever else is sent along is part of the key; without the channel, one channel would be
      // shown the candidates of another.
      const key = ['mention-search', wanted, surface, communityId ?? '', channelId ?? ''].join(':');
      return requests.share(key, keptFor, async () => {
        const rows = await call('search_mention_candidates_v1', {
          prefix,
          target_community_id: communityId ?? null,
          target_channel_id: channelId ?? null,
          surface,
        });
        const found = Array.isArray(rows) ? rows.filter(isRecord).flatMap(readCandidate) : [];
        // Equal ranks give 0, and then the handle decides: "cleo" comes before "zoe" when both
        // have 2.
        return found.sort((one, other) => one.rank - other.rank || one.handle.localeCompare(other.handle));
      });
    },

    // Each handle is shared under its own key, so messages that name the same person wait for one
    // lookup. It resolves even when a lookup answers false; then the cache simply doesn't know the
    // person.
    async resolveMentionHandles(body) {
      const ask = (handle: string) =>
        requests.share(`mention-handles:${handle}`, keptFor, () => resolveHandles(handle), { cacheIf: Boolean });
      await Promise.all(extractMentionHandles(body).map(ask));
    },

    // The parameters bear the names of the procedure's arguments, so the object built from them
    // can be sent as it is.
    setMentionNotificationPreferences(next_audience, next_in_app_desktop, next_email) {
      const wishes = { next_audience, next_in_app_desktop, next_email };
      // Only an answer whose `ok` is exactly true counts. Everything else is read as undefined,
      // which ends in the refusal above.
      return ask(
        getClient,
        client => client.rpc('set_my_mention_notification_preferences_v1', wishes),
        refused,
        (answer: unknown) => (isRecord(answer) && answer.ok === true) || undefined,
      );
    },
  };
}

/**
 * Takes the kept identity cache, so its lookups show up for everybody who reads that one.
 */
export const mentionClient = kept('mentionClient', ({ use }) =>
  createMentionClient({ ...serviceBackend, identities: use(mentionIdentityCache) }),
);

/**
 * Empty texts become null as well, so the fallbacks with `??` below also cover them.
 */
const readText = (value: unknown): string | null => (typeof value === 'string' && value) || null;

/**
 * Answers a list of one or none, which lets `flatMap` drop rows without an id or a handle.
 */
function readCandidate(row: Record<string, unknown>): MentionCandidate[] {
  const [userId, handle] = [readText(row.user_id), readText(row.handle)];
  if (!userId || !handle) return [];
  // A row without a numeric rank is put with the strangers, at the end.
  const rank = typeof row.rank === 'number' ? row.rank : 3;
  return [
    { userId, handle, displayName: readText(row.display_name) ?? handle, rank, noteCode: readText(row.note_code) },
  ];
}

/**
 * Only the id is required here. An account state other than the two named ones, or none, is read
 * as active.
 */
function readIdentity(row: Record<string, unknown>): MentionIdentity[] {
  const userId = readText(row.user_id);
  if (!userId) return [];
  const { account_state } = row;
  return [
    {
      userId,
      handle: readText(row.handle),
      displayName: readText(row.display_name),
      accountState: account_state === 'DELETED' || account_state === 'SUSPENDED' ? account_state : 'ACTIVE',
      requestedHandle: readText(row.requested),
    },
  ];
}
