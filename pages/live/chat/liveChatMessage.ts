import { isRecord } from '#core/values/isRecord.ts';

/** What somebody wrote beside a stream. */
export interface LiveChatMessage {
  readonly id: string;
  readonly authorId: string;
  readonly body: string;
  /** How the author supported the channel at that time: the tier, and for how many months. */
  readonly badgeTier?: number | undefined;
  readonly badgeMilestone?: number | undefined;
  readonly clientMessageId: string | null;
  readonly createdAt: string;
  readonly editedAt: string | null;
  /** Names an author that is a program. */
  readonly webhookName?: string | undefined;
}

/** Undefined for a message that was removed. */
export function toLiveChatMessage(row: Readonly<Record<string, unknown>>): LiveChatMessage | undefined {
  if (row.deleted_at) return undefined;
  const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
  const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined);
  return {
    id: textOf(row.id),
    authorId: textOf(row.author_id),
    body: textOf(row.body),
    badgeTier: numberOf(row.badge_tier),
    badgeMilestone: numberOf(row.badge_milestone),
    clientMessageId: textOf(row.client_message_id) || null,
    createdAt: textOf(row.created_at),
    editedAt: textOf(row.edited_at) || null,
    webhookName: textOf(row.webhook_name) || undefined,
  };
}

export const readRows = (rows: unknown): readonly Readonly<Record<string, unknown>>[] =>
  Array.isArray(rows) ? rows.filter(isRecord) : [];
