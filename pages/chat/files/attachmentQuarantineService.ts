export interface AttachmentAccessDecision {
  /** It may be shown and saved. */
  readonly canRender: boolean;
  readonly status: 'ready' | 'pending' | 'blocked';
  /** What people read in its place, in their language. */
  readonly title: string;
  readonly message: string;
}

export interface AttachmentQuarantineService {
  getAccessDecision(attachment: {
    readonly scanStatus?: string | null | undefined;
    readonly url?: string | null | undefined;
    readonly publicUrl?: string | null | undefined;
  }): AttachmentAccessDecision;
}

export declare const attachmentQuarantineService: AttachmentQuarantineService;
