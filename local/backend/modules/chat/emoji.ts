import type { Database } from '../../core/database.ts';
import { bucket } from '../../core/module.ts';
import { type Caller, id, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { isMember, may } from '../communities/communities.ts';

type OfCommunity = { community_id: string };
const isManaged = ({ community_id }: OfCommunity, who: Caller, db: Database) =>
  may(db, who.uid, 'manageCommunity', { community_id });
const rules = {
  read: ({ community_id }: OfCommunity, who: Caller, db: Database) => isMember(db, community_id, who.uid),
  insert: (row: OfCommunity & { created_by: string }, who: Caller, db: Database) =>
    row.created_by === who.uid && isManaged(row, who, db),
  update: isManaged,
};

const columns = {
  id,
  community_id: uuid.refs('communities', 'cascade'),
  name: text,
  created_by: uuid.refs('profiles', 'cascade'),
  created_at: now,
  moderation_status: oneOf('active', 'disabled').default('active'),
  deleted_at: time.null,
};
const picture = { image_url: text, storage_path: text.null };

/** Deleted ones stay, since messages still name them; a name can be given again only by another spelling. */
export const community_emojis = table(
  { ...columns, ...picture, disabled_at: time.null },
  { ...rules, unique: [['community_id', 'name']] },
);
export const community_sticker_packs = table(
  { ...columns, description: text.default('') },
  { ...rules, unique: [['community_id', 'name']] },
);
export const community_stickers = table(
  { ...columns, ...picture, title: text, pack_id: uuid.null.refs('community_sticker_packs', 'cascade') },
  { ...rules, unique: [['community_id', 'name']] },
);

/** Paths are `communities/<community>/…`. */
const pictures = (maxBytes: number) => ({
  maxBytes,
  mostPixels: 4_000_000,
  types: ['image/png', 'image/jpeg', 'image/webp', 'image/gif'],
  read: (path: string, who: Caller, db: Database) => isMember(db, communityOf(path), who.uid),
  write: (path: string, who: Caller, db: Database) => isManaged({ community_id: communityOf(path) }, who, db),
});
const communityOf = (path: string) => path.split('/')[1] ?? '';

export const emojiPictures = bucket('community-emojis', pictures(524_288));
export const stickerPictures = bucket('community-stickers', pictures(2_097_152));
