export type FileRefusalCode = 'UNSUPPORTED_MIME_TYPE' | 'UNSUPPORTED_EXTENSION' | 'FILE_TOO_LARGE' | 'FILE_EMPTY';

/** Why a file can't be attached. The reason is an English sentence. */
export interface FileRefusal {
  readonly ok: false;
  readonly code: FileRefusalCode;
  readonly reason: string;
  /** What would be allowed: media types or extensions. */
  readonly formats?: readonly string[];
  readonly maximumBytes?: number;
}

/** A chosen file with a local address that shows it. */
export interface FilePreview {
  readonly id: string;
  readonly name: string;
  /** The media type. */
  readonly type: string;
  readonly size: number;
  readonly url: string;
  readonly file: File;
}

export interface FileService {
  /** By type, extension and size. */
  validate(file: File): { readonly ok: true } | FileRefusal;
  /** Whether the file holds what its type says. */
  validateContent(file: File): Promise<{ readonly ok: true } | { readonly ok: false; readonly reason: string }>;
  createPreview(file: File): FilePreview;
  /** Lets go of the local address. */
  revoke(preview: Pick<FilePreview, 'url'>): void;
  /** `ok` is false where no host can ask for files. */
  pickImages(): Promise<{ readonly ok: boolean; readonly canceled: boolean; readonly files: readonly File[] }>;
  saveText(
    fileName: string,
    text: string,
  ): Promise<{ readonly ok: true; readonly canceled: boolean } | { readonly ok: false; readonly reason: string }>;
}

export declare const fileService: FileService;
