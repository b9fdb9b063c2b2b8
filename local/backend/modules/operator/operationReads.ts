import { type Ctx, rpc } from '../../core/module.ts';
import { fail, int, text, time } from '../../core/schema.ts';
import { auditSource } from './auditSource.ts';
import { exportSource } from './exportSource.ts';
import { gateSource } from './gateSource.ts';
import { requireOperator } from './operators.ts';
import { answerRead, type ReadItem, type ReadSource } from './readSource.ts';
import { roleSource } from './roleSource.ts';
import { supportSource } from './supportQueue.ts';

/** By the names under which they are asked for. */
export const sources: ReadonlyMap<string, ReadSource> = new Map([
  ['support', supportSource],
  ['roles', roleSource],
  ['flags', gateSource],
  ['audit', auditSource],
  ['exports', exportSource],
]);

const longestPage = 50;

function openSource({ db, me }: Ctx, name: string): ReadSource {
  const source = sources.get(name) ?? fail('SOURCE_CONTRACT_UNAVAILABLE');
  requireOperator(db, me, source.permission);
  return source;
}

const isNewer = (one: Pick<ReadItem, 'id' | 'createdAt'>, other: Pick<ReadItem, 'id' | 'createdAt'>) =>
  one.createdAt === other.createdAt ? one.id > other.id : one.createdAt > other.createdAt;

/** A page of a list, the newest first. */
export const list_root_operations_queue_v2 = rpc(
  {
    target_source: text,
    target_cursor_created_at: time.null,
    target_cursor_id: text.null,
    target_limit: int.default(25),
  },
  (ctx, { target_source, target_cursor_created_at: createdAt, target_cursor_id: id, target_limit: limit }) => {
    const source = openSource(ctx, target_source);
    if (limit < 1 || limit > longestPage || (createdAt === null) !== (id === null)) fail('VALIDATION_ERROR', '22023');
    const rest = source
      .items(ctx.db, ctx.me)
      .filter(item => createdAt === null || id === null || isNewer({ createdAt, id }, item))
      .toSorted((one, other) => (isNewer(one, other) ? -1 : 1));
    const items = rest.slice(0, limit);
    const hasMore = rest.length > limit;
    const last = items.at(-1);
    const nextCursor = hasMore && last ? { createdAt: last.createdAt, id: last.id } : null;
    return answerRead(ctx, target_source, { items, hasMore, nextCursor });
  },
);

export const get_root_operations_counts_v2 = rpc({ target_source: text }, (ctx, { target_source }) => {
  const counts = Object.entries(openSource(ctx, target_source).count(ctx.db, ctx.me));
  return answerRead(ctx, target_source, Object.fromEntries(counts.map(([name, count]) => [name, String(count)])));
});

export const get_root_operations_record_v2 = rpc(
  { target_source: text, target_record_id: text },
  (ctx, { target_source, target_record_id }) => {
    const record = openSource(ctx, target_source).describe?.(ctx.db, ctx.me, target_record_id);
    return answerRead(ctx, target_source, record ?? fail('NOT_FOUND', 'P0002'));
  },
);
