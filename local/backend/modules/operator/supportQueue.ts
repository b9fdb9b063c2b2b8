import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, type Row, text } from '../../core/schema.ts';
import { support_requests } from '../support/requests.ts';
import { requireOperator } from './operators.ts';
import { answerRead, type ReadSource } from './readSource.ts';

export type SupportRequest = Row<typeof support_requests>;

/** By which people name a request. */
export const referenceOf = ({ id }: Pick<SupportRequest, 'id'>) => `CV-${id.slice(0, 8).toUpperCase()}`;

/** Within how many hours somebody should have answered. */
const hoursToAnswer = { urgent: 4, high: 24, normal: 72, low: 168 } as const;

const toItem = ({ id, subject, category, priority, status, created_at }: SupportRequest) => ({
  id,
  label: subject,
  detail: `${category} · ${priority}`,
  status,
  createdAt: created_at,
});

/** What people have asked of support, as operators see it in lists. */
export const supportSource: ReadSource = {
  permission: 'support.read',
  items: db => db(support_requests).where().map(toItem),
  describe(db, _, id) {
    const request = db(support_requests).get(id);
    if (!request) return undefined;
    const { subject, category, priority, status, created_at: createdAt, resolved_at: resolvedAt } = request;
    const dueAt = new Date(Date.parse(createdAt) + hoursToAnswer[priority] * 3_600_000).toISOString();
    return {
      kind: 'support_ticket',
      id,
      subject,
      category,
      priority,
      status,
      requesterId: request.user_id,
      assigneeId: request.assignee_id,
      createdAt,
      updatedAt: request.updated_at,
      resolvedAt,
      slaDueAt: resolvedAt ? null : dueAt,
    };
  },
  count(db) {
    const all = db(support_requests).where();
    const inStatus = (status: SupportRequest['status']) => all.filter(request => request.status === status).length;
    return {
      total: all.length,
      open: inStatus('open'),
      pending: inStatus('pending'),
      resolved: inStatus('resolved'),
      closed: inStatus('closed'),
      merged: inStatus('merged'),
    };
  },
};

const mostFound = 20;

function find(db: Database, query: string): SupportRequest[] {
  const words = query.trim().toLocaleLowerCase();
  const isFound = (request: SupportRequest) =>
    [request.subject, referenceOf(request)].some(text => text.toLocaleLowerCase().includes(words));
  return db(support_requests).where(isFound).reverse();
}

export const search_root_operations_support_v2 = rpc(
  { target_query: text, target_limit: int.default(mostFound) },
  (ctx, { target_query, target_limit: limit }) => {
    requireOperator(ctx.db, ctx.me, 'support.read');
    if (limit < 1 || limit > mostFound) fail('VALIDATION_ERROR', '22023');
    const items = find(ctx.db, target_query).slice(0, limit).map(toItem);
    return answerRead(ctx, 'support', { items, hasMore: false, nextCursor: null });
  },
);
