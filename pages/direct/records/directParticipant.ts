export interface DirectReadState {
  readonly conversationId: string;
  readonly userId: string;
  readonly lastReadAt?: string;
  readonly lastReadMessageId?: string;
  /** Whether this person has taken up the conversation that somebody else began. */
  readonly requestState?: 'pending' | 'declined' | 'accepted';
}

export interface ParticipantRow {
  conversation_id: string;
  user_id: string;
  acceptance_state: string;
  archived_at: string | null;
  last_read_at: string | null;
  last_read_message_id: string | null;
}

/** A request that was put away is one that was declined. */
export function readParticipant(row: ParticipantRow): DirectReadState {
  const { acceptance_state: state, archived_at, last_read_at, last_read_message_id } = row;
  const requestState = state === 'pending' && archived_at ? 'declined' : state;
  return {
    conversationId: row.conversation_id,
    userId: row.user_id,
    ...(last_read_at && { lastReadAt: last_read_at }),
    ...(last_read_message_id && { lastReadMessageId: last_read_message_id }),
    ...((requestState === 'pending' || requestState === 'declined' || requestState === 'accepted') && { requestState }),
  };
}
