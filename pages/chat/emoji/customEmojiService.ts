/*
 * Keeps the emojis of communities in memory, so that reading them needs no request, and sends
 * loads and changes to the backend. A successful load, or a change to a community that is already
 * known, goes through learn, which replaces the known entry and then tells the listeners. Reads
 * answer from that entry and give an empty list where nothing was loaded. The commands check the
 * caller's permission flag first and touch the known emojis only after the backend has agreed.
 */
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createListeners } from '#core/state/listeners.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { checkExpressionImage } from '../expressions/expressionImages.ts';
import { normalizeExpressionName, shortestExpressionName } from '../expressions/normalizeExpressionName.ts';
import { type FileService, fileService } from '../files/fileService.ts';
import type { CommunityEmoji } from './communityEmoji.ts';
import { createBackendEmojis, emojiKind } from './storing/backendEmojis.ts';

export interface NewCommunityEmoji {
  readonly communityId: string;
  readonly name: string;
  readonly file: File;
  readonly createdBy: string;
  /**
   * Serves the permission check alone: add takes it off before the rest goes to the store.
   */
  readonly canManage: boolean;
}

/**
 * The emojis of communities. What was loaded stays known, so that texts can be drawn at once.
 */
export interface CustomEmojiService {
  /** Those that members can use. It is the same list until one of them changes. */
  list(communityId: string): readonly CommunityEmoji[];
  /** The disabled ones too. */
  listForManagement(communityId: string): readonly CommunityEmoji[];
  /** The emoji that a text such as ":party_parrot:" stands for. */
  resolve(communityId: string, text: string): CommunityEmoji | undefined;
  /** The listener hears whose emojis have changed. */
  subscribe(listener: (communityId: string) => void): () => void;
  listRemote(communityId: string): Promise<ServiceResult<readonly CommunityEmoji[]>>;
  /**
   * Loads them unless they are known and their pictures work for a while yet. A text that stands for none of them may be
   * the name of a new one, for which it looks once.
   */
  keepCurrent(communityId: string, text: string): Promise<void>;
  add(emoji: NewCommunityEmoji): Promise<ServiceResult<CommunityEmoji>>;
  setEnabled(communityId: string, emojiId: string, enabled: boolean, canModerate: boolean): Promise<ServiceResult>;
  remove(communityId: string, emojiId: string, canManage: boolean): Promise<ServiceResult>;
}

/**
 * What is known of one community. The active ones are picked out once in learn, not at each read,
 * so that list gives the same array between two changes.
 */
interface KnownEmojis {
  readonly all: readonly CommunityEmoji[];
  readonly active: readonly CommunityEmoji[];
  readonly loadedAt: number;
}

/**
 * One shared array, so that repeated reads of an unknown community do not look like a change to
 * code that compares by identity.
 */
const none: readonly CommunityEmoji[] = [];
/**
 * 50 minutes in milliseconds, counted from the last load.
 */
const currentFor = 50 * 60_000;
const refusals = {
  manage: failure('PERMISSION_DENIED', 'You do not have permission to manage emojis.'),
  moderate: failure('PERMISSION_DENIED', 'You do not have permission to moderate emojis.'),
  name: failure('EMOJI_NAME_INVALID', 'Use 2-32 letters, numbers, or underscores for the emoji name.'),
};

interface CustomEmojiNeeds extends ServiceBackend {
  readonly files: Pick<FileService, 'validate' | 'validateContent'>;
}

export function createCustomEmojiService({ getClient, requests, files }: CustomEmojiNeeds): CustomEmojiService {
  const store = createBackendEmojis(getClient);
  const known = new Map<string, KnownEmojis>();
  // Community id and text of the lookups that have succeeded, whether or not they found an emoji.
  const sought = new Set<string>();
  const listeners = createListeners<string>();

  // The entry is replaced before the listeners are told, so that a listener that reads at once
  // gets the new lists.
  function learn(communityId: string, all: readonly CommunityEmoji[], loadedAt = Date.now()): void {
    const active = all.filter(({ moderationStatus }) => moderationStatus === 'active');
    known.set(communityId, { all, active, loadedAt });
    listeners.tell(communityId);
  }

  // Applies a change to what is known without loading again. It keeps the old loadedAt, since the
  // other emojis are still as old as their load. A community that was never loaded is left alone:
  // a list with just the changed emoji would pass for the whole.
  function change(communityId: string, changeAll: (all: readonly CommunityEmoji[]) => readonly CommunityEmoji[]): void {
    const emojis = known.get(communityId);
    if (emojis) learn(communityId, changeAll(emojis.all), emojis.loadedAt);
  }

  const list = (communityId: string) => known.get(communityId)?.active ?? none;

  const listRemote = (communityId: string) =>
    requests.share(`community-emojis:${communityId}`, 0, async () => {
      const emojis = await store.list(communityId);
      // A failed load leaves the earlier emojis in place, so they can still be drawn.
      if (emojis.ok) learn(communityId, emojis.data);
      return emojis;
    });

  return {
    list,
    listForManagement: communityId => known.get(communityId)?.all ?? none,
    resolve(communityId, text) {
      // ":party_parrot:" gives "party_parrot", while ":Party:" or a name with words around it
      // gives undefined. A disabled emoji is not found either, since list holds the active ones.
      const name = /^:([a-z\d_]+):$/.exec(text)?.[1];
      return name === undefined ? undefined : list(communityId).find(emoji => emoji.name === name);
    },
    subscribe: listeners.add,
    listRemote,
    async keepCurrent(communityId, text) {
      const emojis = known.get(communityId);
      const isCurrent = emojis && Date.now() - emojis.loadedAt <= currentFor;
      const name = communityId + text;
      // This looks through all emojis, so the name of a disabled one counts as known and causes no
      // extra load.
      const isSettled = sought.has(name) || emojis?.all.some(emoji => text === `:${emoji.name}:`);
      if (isCurrent && isSettled) return;
      const { ok } = await listRemote(communityId);
      // Noted only after a successful load, so that a failed one is tried again at the next call.
      // Without this note a text that names no emoji would cause a load each time.
      if (ok) sought.add(name);
    },

    async add({ canManage, ...emoji }) {
      if (!canManage) return refusals.manage;
      const name = normalizeExpressionName(emoji.name);
      if (name.length < shortestExpressionName) {
        return refusals.name;
      }
      const extension = await checkExpressionImage(emoji.file, emojiKind, files);
      if (!extension.ok) return extension;
      // The normalized name has to follow the spread, or the name as it was typed would be stored.
      const added = await store.add({ ...emoji, name, extension: extension.data });
      if (added.ok) change(emoji.communityId, all => [...all, added.data]);
      return added;
    },

    async setEnabled(communityId, id, enabled, canModerate) {
      if (!canModerate) return refusals.moderate;
      const changed = await store.setEnabled(communityId, id, enabled);
      const moderationStatus = enabled ? 'active' : 'disabled';
      if (changed.ok) {
        // Only the emoji with this id becomes a new object. The others keep their identity and the
        // order stays the same.
        change(communityId, all => all.map(emoji => (emoji.id === id ? { ...emoji, moderationStatus } : emoji)));
      }
      return changed;
    },

    async remove(communityId, id, canManage) {
      if (!canManage) return refusals.manage;
      const removed = await store.remove(communityId, id);
      if (removed.ok) change(communityId, all => all.filter(emoji => emoji.id !== id));
      return removed;
    },
  };
}

export const customEmojiService = kept('customEmojiService', () =>
  createCustomEmojiService({ ...serviceBackend, files: fileService }),
);
