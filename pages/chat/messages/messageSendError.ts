import { isFromGateway } from '#core/backend/isFromGateway.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { categoryRules, serverRule, unknownRule } from './storing/errorCategories.ts';
import { parseRetryAfterMs } from './storing/retryAfter.ts';

/** What a send is about: its errors and log entries name it. */
export interface MessageSendContext {
  readonly operation: 'community_message' | 'direct_message';
  readonly correlationId: string;
  readonly actorId: string;
  readonly communityId?: string;
  readonly channelId?: string;
  readonly conversationId?: string;
  readonly clientMessageId: string;
}

export type MessageSendErrorCategory =
  'auth' | 'permission' | 'validation' | 'rate_limit' | 'conflict' | 'network' | 'timeout' | 'server' | 'unknown';

/** Why a message was not sent. A text tells it to people, `retryable` to those who may try again. */
export interface MessageSendError {
  readonly category: MessageSendErrorCategory;
  readonly code: string;
  /** The database's own code. */
  readonly postgresCode?: string;
  readonly httpStatus?: number;
  readonly retryable: boolean;
  readonly userMessage: string;
  readonly message: string;
  readonly correlationId: string;
  readonly operation: MessageSendContext['operation'];
  readonly details?: string;
  readonly hint?: string;
  /** How long the backend asks to wait. */
  readonly retryAfterMs?: number;
}

export function classifyMessageSendError(
  error: unknown,
  { correlationId, operation }: Pick<MessageSendContext, 'correlationId' | 'operation'>,
): MessageSendError {
  const facts = readFacts(error);
  const { message = '', code: postgresCode, details, hint, httpStatus, retryAfterMs } = facts;
  const rule = findRule(facts);
  const namedCode = /\b(?:(?:MESSAGE|DM)_[A-Z0-9_]+|REGIONAL_SAFETY_DENIED)\b/.exec(
    `${message} ${details ?? ''} ${hint ?? ''}`,
  )?.[0];
  return {
    category: rule.category,
    code: message === 'CHANNEL_EMOJI_LOCKED' ? message : (namedCode ?? rule.code),
    ...(postgresCode && { postgresCode }),
    ...(httpStatus !== undefined && { httpStatus }),
    retryable: rule.retryable ?? false,
    userMessage: rule.userMessage,
    message: rule.userMessage,
    correlationId,
    operation,
    ...(details && { details }),
    ...(hint && { hint }),
    ...(retryAfterMs !== undefined && { retryAfterMs }),
  };
}

/** Tells a classified failure of a send from every other error. */
export function isMessageSendError(value: unknown): value is MessageSendError {
  if (!isRecord(value)) return false;
  const { category, code, userMessage, message, correlationId, retryable, operation } = value;
  return (
    [category, code, userMessage, message, correlationId].every(field => typeof field === 'string') &&
    typeof retryable === 'boolean' &&
    (operation === 'community_message' || operation === 'direct_message')
  );
}

/** Nobody was there, or a gateway found nobody behind it. Every other failure is an answer, and may come again. */
export function isUnanswered(error: unknown): boolean {
  if (!isMessageSendError(error)) return false;
  const { category, httpStatus = 0 } = error;
  return httpStatus ? isFromGateway(httpStatus) : category === 'network' || category === 'timeout';
}

const longestFact = 320;

/** What an error says of itself, whichever of the backend's services it comes from. */
function readFacts(error: unknown) {
  if (typeof error !== 'object' || error === null) return {};
  const given = error as Record<string, unknown>;
  const context = isRecord(given.context) ? given.context : {};
  return {
    name: readText(given.name),
    message: readText(given.message),
    code: readText(given.code),
    details: readText(given.details),
    hint: readText(given.hint),
    httpStatus: [given.status, given.statusCode, context.status].find(
      (status): status is number => typeof status === 'number' && Number.isFinite(status),
    ),
    retryAfterMs: parseRetryAfterMs(given.retryAfter ?? given.retry_after),
  };
}

const readText = (value: unknown): string | undefined =>
  typeof value === 'string' ? cutText(value.replaceAll(/\s+/g, ' ').trim(), longestFact) || undefined : undefined;

function findRule({ name = '', message = '', code = '', details = '', httpStatus }: ReturnType<typeof readFacts>) {
  const said = `${name} ${message} ${code} ${details}`.toLowerCase();
  const rule = categoryRules.find(
    ({ statuses, codes, words }) =>
      (httpStatus !== undefined && statuses?.includes(httpStatus)) ||
      codes?.includes(code.toUpperCase()) ||
      words?.some(word => said.includes(word)),
  );
  return rule ?? ((httpStatus ?? 0) >= 500 ? serverRule : unknownRule);
}
