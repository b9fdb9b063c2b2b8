/** What all messages of a list share. The same record until something in it changes. */
export interface MessageView {
  readonly communityId: string;
  readonly currentUserId: string;
  /** Not all members have loaded: whoever is missing may still be one. */
  readonly isRosterPartial: boolean;
  readonly showsReadReceipts: boolean;
}
