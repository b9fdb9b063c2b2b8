import { mails } from '../../core/accountTables.ts';
import { fn } from '../../core/module.ts';
import { fail, id, int, now, oneOf, Refusal, table, text, time, uuid } from '../../core/schema.ts';

/** What people have asked of support. They are answered by mail. */
export const support_requests = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  subject: text,
  message: text,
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

const isSound = (value: unknown, length: number): value is string =>
  typeof value === 'string' && value.trim() !== '' && value.length <= length;

/** Of its actions only the one that people take: the others belong to those who run the service. */
export const emailApi = fn<Record<string, unknown>>('email-api', ({ db, me, auth }, { action, subject, message }) => {
  if (action !== 'support.submit') fail('PERMISSION_DENIED', '42501');
  if (!isSound(subject, longest.subject) || !isSound(message, longest.message)) fail('VALIDATION_ERROR');
  const recent = db(support_requests)
    .where({ user_id: me })
    .filter(({ created_at }) => Date.now() - Date.parse(created_at) < hour);
  if (recent.length >= mostInAnHour) throw new Refusal(429, 'RATE_LIMITED', 'RATE_LIMITED');
  const request = db(support_requests).insert({ user_id: me, subject, message });
  const answer = new URLSearchParams({ subject: `Re: ${subject}`, body: message.replaceAll(/^/gm, '> ') });
  const link = `mailto:${auth.find({ id: me })!.email}?${answer.toString().replaceAll('+', '%20')}`;
  db(mails).insert({ recipient: 'support@corvela.test', subject, link });
  return { ok: true, data: { id: request.id } };
});
