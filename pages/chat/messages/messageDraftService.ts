/** Whose draft, and for which channel or direct conversation. */
export type DraftScope = { readonly ownerUserId: string } & (
  | { readonly communityId: string; readonly channelId: string }
  | { readonly directConversationId: string }
);

export interface MessageDraft {
  readonly text: string;
  readonly updatedAt: string;
}

/** What people have written and not sent yet. It survives a restart. */
export interface MessageDraftService {
  getDraft(scope: DraftScope): MessageDraft | undefined;
  /** A blank text clears the draft. */
  saveDraft(scope: DraftScope, text: string): void;
  setDraft(scope: DraftScope, text: string): void;
  clearDraft(scope: DraftScope): void;
  hasDraft(scope: DraftScope): boolean;
}

export declare const messageDraftService: MessageDraftService;
