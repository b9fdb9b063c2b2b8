import { mails } from '../../core/accountTables.ts';
import { type Ctx, fn } from '../../core/module.ts';
import {
  currentTime,
  fail,
  id,
  int,
  now,
  oneOf,
  Refusal,
  type Row,
  table,
  text,
  time,
  uuid,
} from '../../core/schema.ts';
import { requireOperator } from '../operator/operators.ts';

/** What people have asked of support. They are answered by mail. */
export const support_requests = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  subject: text,
  message: text,
  /** Chosen by whoever asks, so that the same request doesn't arrive twice. */
  request_id: uuid.null.beyond,
  category: text.default('General'),
  priority: oneOf('low', 'normal', 'high', 'urgent').default('normal'),
  status: oneOf('open', 'pending', 'resolved', 'closed', 'merged').default('open'),
  assignee_id: uuid.null.refs('profiles', 'set null'),
  /** Rises with everything that operators do about it. The request itself is the first. */
  revision: int.default(1),
  created_at: now,
  updated_at: now,
  resolved_at: time.null,
});

const longest = { subject: 120, message: 2_000 };
const mostInAnHour = 5;
const hour = 3_600_000;

const isId = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/;

const isSound = (value: unknown, length: number): value is string =>
  typeof value === 'string' && value.trim() !== '' && value.length <= length;

/** What people ask arrives at the same desk, whichever way they choose. The other actions are those of operators. */
export const emailApi = fn<Record<string, unknown>>(
  'email-api',
  (ctx, { action, ...fields }) => {
    if (action === 'support.submit' || action === 'contact.submit') return takeRequest(ctx, fields);
    requireOperator(ctx.db, ctx.me, 'support.read');
    return { ok: true, data: lookAfterMails(ctx, action, fields) };
  },
  // Without it a request whose answer was lost may arrive twice.
  { beyondIn: { requestId: true } },
);

/** Mails aren't sent here, so none waits: each can be read as soon as it is written. */
function lookAfterMails({ db, me, auth }: Ctx, action: unknown, { limit, messageId, locale }: Record<string, unknown>) {
  const find = () => db(mails).find({ id: String(messageId) }) ?? fail('MESSAGE_NOT_FOUND');
  const describe = ({ id, recipient, subject, sent_at }: Row<typeof mails>) => ({
    id,
    recipient,
    subject,
    sentAt: sent_at,
    status: 'sent',
  });
  switch (action) {
    case 'admin.summary':
      return { sent: db(mails).size, queued: 0, failed: 0 };
    case 'admin.list':
      return db(mails).where().slice(-Number(limit)).reverse().map(describe);
    case 'admin.retry':
      db(mails).update({ id: find().id }, { sent_at: currentTime() });
      return describe(find());
    case 'admin.cancel':
      find();
      return fail('MESSAGE_ALREADY_SENT');
    case 'admin.test':
      return describe(
        db(mails).insert({ recipient: auth.find({ id: me })!.email, subject: `Test (${locale})`, link: '/mail' }),
      );
    default:
      return fail('VALIDATION_ERROR');
  }
}

function takeRequest({ db, me, auth }: Ctx, { subject, message, requestId }: Record<string, unknown>) {
  if (!isSound(subject, longest.subject) || !isSound(message, longest.message)) fail('VALIDATION_ERROR');
  const request_id = typeof requestId === 'string' && isId.test(requestId) ? requestId : null;
  const known = request_id && db(support_requests).find({ user_id: me, request_id });
  if (known) return { ok: true, data: { id: known.id } };
  const recent = db(support_requests)
    .where({ user_id: me })
    .filter(({ created_at }) => Date.now() - Date.parse(created_at) < hour);
  if (recent.length >= mostInAnHour) throw new Refusal(429, 'RATE_LIMITED', 'RATE_LIMITED');
  const request = db(support_requests).insert({ user_id: me, subject, message, request_id });
  const answer = new URLSearchParams({ subject: `Re: ${subject}`, body: message.replaceAll(/^/gm, '> ') });
  const link = `mailto:${auth.find({ id: me })!.email}?${answer.toString().replaceAll('+', '%20')}`;
  db(mails).insert({ recipient: 'support@corvela.test', subject, link });
  return { ok: true, data: { id: request.id } };
}
