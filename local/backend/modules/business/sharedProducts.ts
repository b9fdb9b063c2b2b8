import { isSameShown, type ShownProduct } from '#business/product/shownProduct.ts';
import type { Database } from '../../core/database.ts';
import type { Ctx } from '../../core/module.ts';
import { fail, json, list, type RowOf, table, text, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { describePublishedProduct } from './productPages.ts';
import { business_products } from './products.ts';
import { untilSoon } from './replies.ts';
import { asked, checkSession } from './teams.ts';

/** For whoever shares products, or sees what others share. */
export const answerSharer = <Data extends object>({ me, session }: Ctx, data: Data) => ({
  schemaVersion: 1,
  subjectId: me,
  sessionId: session,
  expiresAt: new Date(untilSoon()).toISOString(),
  ...data,
});

const shared = { id: uuid.default(() => crypto.randomUUID()), target: json<ShownProduct>(), product_id: uuid.index };

/** What people have sent each other, by the message that carries it. */
export const direct_message_products = table({ message_id: uuid.pk.refs('direct_messages', 'cascade'), ...shared });
export const channel_message_products = table({ message_id: uuid.pk.refs('messages', 'cascade'), ...shared });

type SharedProduct = RowOf<(typeof channel_message_products)['columns']>;

const findProduct = (db: Database, productId: string) => {
  const row = db(business_products).get(productId);
  const business = row && findPublicBusiness(db, { organization_id: row.organization_id });
  return business ? describePublishedProduct(db, business, ({ product }) => product.id === productId) : null;
};

/** A product in a message. Whoever has changed it since shows it as it is now. */
export function describeShared(db: Database, { id, target }: SharedProduct) {
  const product = findProduct(db, target.productId);
  const isSame = product?.revision.id === target.revisionId;
  return { id, target, availability: product ? (isSame ? 'available' : 'revision_changed') : 'unavailable', product };
}

/** The product of a message that somebody sends again after an unclear end. Nothing else may go by the same id. */
export function requireSame(earlier: SharedProduct | undefined, target: ShownProduct, isSamePlace: boolean) {
  return earlier && isSamePlace && isSameShown(earlier.target, target) ? earlier : fail('IDEMPOTENCY_MISMATCH');
}

const longestNote = 4_000;

export function readNote(given: string): string {
  const note = given.trim();
  return Array.from(note).length <= longestNote && !note.includes('\0') ? note : fail('INVALID_INPUT', '22023');
}

const mostMessages = 50;

export const wantedMessages = { target_message_ids: list(uuid), ...asked };

/** Answers for those messages that the person may read. */
export function answerShared(
  ctx: Ctx,
  args: RowOf<typeof wantedMessages>,
  find: (message_id: string) => SharedProduct | undefined,
) {
  checkSession(ctx, args);
  if (args.target_message_ids.length > mostMessages) fail('INVALID_INPUT', '22023');
  const items = [...new Set(args.target_message_ids)].flatMap(messageId => {
    const found = find(messageId);
    return found ? { messageId, reference: describeShared(ctx.db, found) } : [];
  });
  return answerSharer(ctx, { items });
}

const longestSearch = 80;

/** What each list of places is asked with. */
export const wantedPlaces = {
  target_query: text,
  target_cursor: text.null,
  target_limit: json<number>(),
  ...asked,
};

export function readSearch({ target_query, target_limit: limit }: RowOf<typeof wantedPlaces>): string {
  const search = target_query.trim();
  const isReadable = Array.from(search).length <= longestSearch && !/\p{Cc}/u.test(target_query);
  return isReadable && Number.isInteger(limit) && limit >= 1 && limit <= 50 ? search : fail('INVALID_INPUT', '22023');
}
