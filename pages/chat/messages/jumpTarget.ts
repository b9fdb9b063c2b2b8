/** A message that somebody wants to see, or a reply in its thread. A new record for each time. */
export interface JumpTarget {
  readonly messageId: string;
  readonly replyId?: string | undefined;
}
