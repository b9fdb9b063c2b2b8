import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { type ParticipantRow, readParticipant } from './directParticipant.ts';

/** A conversation with one other person, as the signed-in one sees it. Times are of this person unless they say `peer`. */
export interface DirectConversation {
  readonly id: string;
  readonly participantUserId: string;
  readonly participantName: string;
  readonly participantUsername: string;
  readonly participantStatus: WorkspaceMember['status'];
  readonly participantStatusText?: string;
  readonly lastMessagePreview: string;
  readonly updatedAt: string;
  readonly unreadCount: number;
  /** Silent until then. */
  readonly mutedUntil?: string;
  readonly archivedAt?: string;
  readonly pinnedAt?: string;
  readonly lastReadAt?: string;
  readonly lastReadMessageId?: string;
  /** Pending while the other person's first message waits as a request. */
  readonly acceptanceState: 'pending' | 'accepted';
  readonly peerAcceptanceState: 'pending' | 'declined' | 'accepted';
  /** Known only if the other person lets others see what they have read. */
  readonly peerLastReadAt?: string;
  readonly peerLastReadMessageId?: string;
  readonly peerShareReadReceipts: boolean;
}

export interface DirectConversationRow {
  id: string;
  participant_user_id: string;
  participant_name: string;
  participant_username: string | null;
  participant_status_text: string | null;
  last_message_preview: string;
  updated_at: string;
  unread_count: number;
}

export interface OwnParticipantRow extends ParticipantRow {
  muted_until: string | null;
  pinned_at: string | null;
}

export interface ReadReceiptRow {
  conversation_id: string;
  last_read_at: string | null;
  last_read_message_id: string | null;
}

interface RelatedRows {
  own: OwnParticipantRow | undefined;
  peer: ParticipantRow | undefined;
  receipt: ReadReceiptRow | undefined;
}

/** Rows that couldn't be read count as absent. Whether the other person is here, their presence says. */
export function mapDirectConversation(
  row: DirectConversationRow,
  { own, peer, receipt }: RelatedRows,
): DirectConversation {
  const read = own && readParticipant(own);
  return {
    id: row.id,
    participantUserId: row.participant_user_id,
    participantName: row.participant_name,
    // Everybody who shows it writes the @ themselves.
    participantUsername: (row.participant_username ?? '').replace(/^@+/, ''),
    participantStatus: 'offline',
    ...(row.participant_status_text && { participantStatusText: row.participant_status_text }),
    lastMessagePreview: row.last_message_preview,
    updatedAt: row.updated_at,
    unreadCount: row.unread_count,
    ...(own?.muted_until && { mutedUntil: own.muted_until }),
    ...(own?.archived_at && { archivedAt: own.archived_at }),
    ...(own?.pinned_at && { pinnedAt: own.pinned_at }),
    ...(read?.lastReadAt && { lastReadAt: read.lastReadAt }),
    ...(read?.lastReadMessageId && { lastReadMessageId: read.lastReadMessageId }),
    acceptanceState: own?.acceptance_state === 'pending' ? 'pending' : 'accepted',
    peerAcceptanceState: (peer && readParticipant(peer).requestState) ?? 'accepted',
    ...(receipt?.last_read_at && { peerLastReadAt: receipt.last_read_at }),
    ...(receipt?.last_read_message_id && { peerLastReadMessageId: receipt.last_read_message_id }),
    peerShareReadReceipts: receipt !== undefined,
  };
}
