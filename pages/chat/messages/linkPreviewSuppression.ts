/** The messages that this device's user sent without the preview of their link. */
export interface LinkPreviewSuppression {
  /** Takes a message's id and, before it has one, its client message id. */
  add(id: string): void;
  has(messageId: string, clientMessageId?: string | null): boolean;
}

export declare const linkPreviewSuppression: LinkPreviewSuppression;
