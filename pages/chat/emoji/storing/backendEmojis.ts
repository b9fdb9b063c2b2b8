import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, renameRefusal, type ServiceFailure } from '#core/values/serviceResult.ts';
import {
  type ExpressionKind,
  readChanged,
  signExpressionImages,
  storeExpression,
  storeRow,
} from '../../expressions/expressionImages.ts';
import type { CommunityEmoji } from '../communityEmoji.ts';
import type { EmojiStore } from './emojiStore.ts';

interface EmojiRow {
  id: string;
  community_id: string;
  name: string;
  image_url: string;
  storage_path: string | null;
  created_by: string;
  created_at: string;
  moderation_status: string;
  disabled_at: string | null;
  deleted_at: string | null;
}

const columns =
  'id, community_id, name, image_url, storage_path, created_by, created_at, moderation_status, disabled_at, deleted_at';

export const emojiKind: ExpressionKind = {
  bucket: 'community-emojis',
  maxBytes: 512 * 1024,
  refusals: {
    type: failure('EMOJI_TYPE_UNSUPPORTED', 'Unsupported emoji image type.'),
    size: failure('EMOJI_TOO_LARGE', 'Custom emoji images must be 512 KB or smaller.'),
    upload: failure('EMOJI_UPLOAD_FAILED', 'Could not upload custom emoji.'),
  },
};

const emojiTaken = failure('EMOJI_NAME_TAKEN', 'Emoji names must be unique in this community.');
const refusals = {
  list: failure('EMOJI_LIST_FAILED', 'Could not load community emojis.'),
  save: failure('EMOJI_SAVE_FAILED', 'Could not save custom emoji.'),
  change: failure('EMOJI_UPDATE_FAILED', 'Could not update emoji moderation state.'),
  remove: failure('EMOJI_DELETE_FAILED', 'Could not delete custom emoji.'),
};

export function createBackendEmojis(getClient: ServiceBackend['getClient']): EmojiStore {
  const change = (community_id: string, id: string, changes: Partial<EmojiRow>, failed: ServiceFailure) =>
    ask(
      getClient,
      client =>
        client.from('community_emojis').update(changes).match({ community_id, id }).is('deleted_at', null).select('id'),
      failed,
      readChanged,
    );

  return {
    async list(communityId) {
      const found = await ask(
        getClient,
        client =>
          client
            .from('community_emojis')
            .select<string, EmojiRow>(columns)
            .eq('community_id', communityId)
            .is('deleted_at', null)
            .order('created_at'),
        refusals.list,
      );
      return found.ok ? { ok: true, data: await mapRows(getClient, found.data) } : found;
    },

    add({ communityId, name, file, extension, createdBy }) {
      const id = crypto.randomUUID();
      const path = `communities/${communityId}/emojis/${id}.${extension}`;
      const emoji = { id, community_id: communityId, name, image_url: path, storage_path: path, created_by: createdBy };
      return storeExpression(getClient, emojiKind, { path, file }, async () => {
        const row = { ...emoji, moderation_status: 'active' };
        const stored = await storeRow<EmojiRow>(getClient, 'community_emojis', {
          columns,
          row,
          refusal: refusals.save,
        });
        if (!stored.ok) return renameRefusal(stored, { CONFLICT: emojiTaken.error.code });
        return { ok: true, data: (await mapRows(getClient, [stored.data]))[0]! };
      });
    },

    setEnabled: (communityId, id, enabled) =>
      change(
        communityId,
        id,
        enabled
          ? { moderation_status: 'active', disabled_at: null }
          : { moderation_status: 'disabled', disabled_at: new Date().toISOString() },
        refusals.change,
      ),

    remove(communityId, id) {
      const now = new Date().toISOString();
      const removal = { moderation_status: 'disabled', disabled_at: now, deleted_at: now };
      return change(communityId, id, removal, refusals.remove);
    },
  };
}

async function mapRows(getClient: ServiceBackend['getClient'], rows: readonly EmojiRow[]): Promise<CommunityEmoji[]> {
  const addresses = await signExpressionImages(
    getClient,
    emojiKind,
    rows.map(row => row.storage_path),
  );
  return rows.map(row => ({
    id: row.id,
    communityId: row.community_id,
    name: row.name,
    imageUrl: addresses.get(row.storage_path) ?? row.image_url,
    createdBy: row.created_by,
    createdAt: row.created_at,
    moderationStatus: row.moderation_status === 'disabled' ? 'disabled' : 'active',
  }));
}
