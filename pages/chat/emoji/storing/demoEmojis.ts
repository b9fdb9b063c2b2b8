import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { readAsDataUrl } from '../../expressions/expressionImages.ts';
import type { CommunityEmoji } from '../communityEmoji.ts';
import { emojiKind, emojiTaken } from './backendEmojis.ts';
import type { EmojiStore } from './emojiStore.ts';

/** Deleted ones stay, marked. */
interface StoredEmoji extends CommunityEmoji {
  readonly disabledAt?: string;
  readonly deletedAt?: string;
}

const storageKey = 'zuvan.communityEmojis.v2';

/** The emojis of the demo data's communities, on this device. */
export const demoEmojis: EmojiStore = {
  list: async communityId => ({ ok: true, data: read(communityId).filter(({ deletedAt }) => !deletedAt) }),
  async add({ communityId, name, file, createdBy }) {
    const stored = read(communityId);
    if (stored.some(emoji => emoji.name === name && !emoji.deletedAt)) {
      return emojiTaken;
    }
    const imageUrl = await readAsDataUrl(file);
    if (!imageUrl) return emojiKind.refusals.upload;
    const id = `emoji-${crypto.randomUUID()}`;
    const createdAt = new Date().toISOString();
    const emoji = { id, communityId, name, imageUrl, createdBy, createdAt, moderationStatus: 'active' } as const;
    write(communityId, [...stored, emoji]);
    return { ok: true, data: emoji };
  },
  setEnabled: async (communityId, id, enabled) =>
    change(communityId, id, ({ disabledAt: _, ...emoji }) =>
      enabled
        ? { ...emoji, moderationStatus: 'active' }
        : { ...emoji, moderationStatus: 'disabled', disabledAt: new Date().toISOString() },
    ),
  remove: async (communityId, id) =>
    change(communityId, id, emoji => ({
      ...emoji,
      moderationStatus: 'disabled',
      deletedAt: new Date().toISOString(),
    })),
};

function change(communityId: string, id: string, changeOne: (emoji: StoredEmoji) => StoredEmoji) {
  write(
    communityId,
    read(communityId).map(emoji => (emoji.id === id ? changeOne(emoji) : emoji)),
  );
  return { ok: true, data: undefined } as const;
}

function read(communityId: string): readonly StoredEmoji[] {
  const known = readAll()[communityId];
  if (Array.isArray(known)) return known;
  const samples = [
    sample(communityId, 'spark', { name: 'zuvan_spark', letter: 'Z' }),
    sample(communityId, 'wave', { name: 'team_wave', letter: 'W' }),
  ];
  write(communityId, samples);
  return samples;
}

const write = (communityId: string, emojis: readonly StoredEmoji[]): void =>
  void localPageStorage.writeJson(storageKey, { ...readAll(), [communityId]: emojis });

function readAll(): Record<string, unknown> {
  const stored = localPageStorage.readJson(storageKey);
  return isRecord(stored) ? stored : {};
}

const sample = (communityId: string, id: string, { name, letter }: { name: string; letter: string }): StoredEmoji => ({
  id: `${communityId}-emoji-${id}`,
  communityId,
  name,
  imageUrl: `data:image/svg+xml,${encodeURIComponent(draw(letter))}`,
  createdBy: 'zuvan',
  createdAt: '2026-07-01T09:00:00.000Z',
  moderationStatus: 'active',
});

const draw = (letter: string): string =>
  '<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96"><rect width="96" height="96" rx="24" fill="teal"/>' +
  '<text x="48" y="66" fill="white" font-family="sans-serif" font-size="52" font-weight="700" text-anchor="middle">' +
  `${letter}</text></svg>`;
