/** A picture as the viewer shows it, of whatever conversation. */
export interface PreviewImage {
  readonly id: string;
  readonly type: string;
  readonly url: string;
  readonly publicUrl?: string | null | undefined;
  readonly alt: string;
  readonly mimeType: string;
  readonly scanStatus: string;
  /** Where it is stored: a new address can be asked for when the last one has expired. */
  readonly storagePath?: string | undefined;
}

/** Finds a picture's new address once the old one has ended. */
export type RenewAddress = (image: PreviewImage) => Promise<string | undefined>;
