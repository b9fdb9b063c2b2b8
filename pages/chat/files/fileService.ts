/*
 * Decides which files may be attached, gives a chosen file a local address for its preview, and
 * picks or saves files through the host's bridge. A file faces two checks: `validate` judges type,
 * name and size without reading it, and `validateContent` compares its first bytes with the known
 * formats. The limits are fetched anew for each `validate`, so a changed configuration applies
 * from the next file on. An address from `createPreview` keeps its file alive until it is given to
 * `revoke` or the page goes away.
 */
import type { PickedImage } from '#contract/exchanges/fileExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { offerDownload } from '#core/download/offerDownload.ts';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { longestBeginning, mediaFormats } from './checking/mediaFormats.ts';

type FileRefusalCode = 'UNSUPPORTED_MIME_TYPE' | 'UNSUPPORTED_EXTENSION' | 'FILE_TOO_LARGE' | 'FILE_EMPTY';

/** Why a file can't be attached. The reason is an English sentence. */
export interface FileRefusal {
  readonly ok: false;
  readonly code: FileRefusalCode;
  readonly reason: string;
  /** What would be allowed: the names of formats, or extensions. */
  readonly formats?: readonly string[];
  /**
   * In bytes, and set only when the file is too large.
   */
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

interface UploadLimits {
  readonly maxUploadBytes: number;
  readonly allowedMimeTypes: readonly string[];
}

export function createFileService(getLimits: () => UploadLimits): FileService {
  return {
    validate(file) {
      const { maxUploadBytes: maximumBytes, allowedMimeTypes } = getLimits();
      // A type has to be both allowed by the limits and known to `mediaFormats`. If the limits
      // name a type without an entry there, files of it are still refused.
      const allowed = mediaFormats.filter(({ type }) => allowedMimeTypes.includes(type));
      const refuse = (code: FileRefusalCode, reason: string, details: Partial<FileRefusal> = {}) =>
        ({ ok: false, code, reason, ...details }) as const;

      // The checks run in the order type, extension, emptiness, size, and only the first failure
      // is reported.
      if (!allowed.some(({ type }) => type === file.type)) {
        const formats = allowed.map(({ name }) => name);
        return refuse('UNSUPPORTED_MIME_TYPE', `Supported formats: ${formats.join(', ')}.`, { formats });
      }
      // Collects the extensions of all allowed formats, not just those of the file's own type, so
      // a PNG named `cat.jpg` passes where JPEG is allowed too.
      const formats = allowed.flatMap(({ extensions }) => extensions);
      if (!formats.some(extension => file.name.toLowerCase().endsWith(extension))) {
        return refuse('UNSUPPORTED_EXTENSION', `Use one of these file extensions: ${formats.join(', ')}.`, { formats });
      }
      // Needs its own check, because 0 bytes would pass the comparison with the maximum.
      if (!file.size) return refuse('FILE_EMPTY', 'This file is empty.');
      if (file.size <= maximumBytes) return { ok: true };
      // A limit of 10,485,760 bytes reads as 10 MB. Limits that aren't whole megabytes show their
      // decimals.
      const megabytes = maximumBytes / 1024 ** 2;
      return refuse('FILE_TOO_LARGE', `File exceeds the ${megabytes} MB limit.`, { maximumBytes });
    },

    async validateContent(file) {
      const reason = 'This file does not hold the picture or video that its name promises.';
      try {
        // Reads twelve bytes at most, so a long video isn't loaded into memory. WebP needs that
        // many, with its second mark in bytes 8 to 11. A shorter file gives fewer bytes and fails
        // the comparisons that reach past its end.
        const bytes = new Uint8Array(await file.slice(0, longestBeginning).arrayBuffer());
        const found = mediaFormats.find(format => format.begins(bytes));
        // Pictures are often saved under another picture format's name, and show all the same.
        const isOfKind = found?.type.split('/')[0] === file.type.split('/')[0];
        // Compares only the part before the slash: a PNG declared as `image/jpeg` passes, an MP4
        // declared as `image/png` doesn't. Unknown content gives undefined, which equals no type.
        return isOfKind ? { ok: true } : { ok: false, reason };
      } catch {
        // Reading can fail after the choice, for instance when the file was moved or deleted in
        // the meantime.
        return { ok: false, reason: 'This file can no longer be read. Select it again.' };
      }
    },

    createPreview: file => ({
      id: crypto.randomUUID(),
      name: file.name,
      type: file.type,
      size: file.size,
      url: URL.createObjectURL(file),
      file,
    }),
    revoke: ({ url }) => URL.revokeObjectURL(url),

    async pickImages() {
      const answer = await bridge()?.file?.pickImages();
      // A page without a host and a host that reports failure end up the same; closing the dialog
      // is a success with `canceled` set.
      if (!answer?.ok) return { ok: false, canceled: false, files: [] };
      return { ok: true, canceled: answer.canceled, files: answer.files.map(toFile) };
    },

    async saveText(fileName, text) {
      const file = bridge()?.file;
      if (!file) {
        // Without a host the browser's download takes over. The page isn't told whether the person
        // cancels that, so `canceled` is false.
        const isOffered = offerDownload(fileName, text, 'text/plain');
        return isOffered ? { ok: true, canceled: false } : { ok: false, reason: 'This page cannot save files.' };
      }
      const answer = await file.saveText({ defaultPath: fileName, content: text });
      return answer.ok
        ? { ok: true, canceled: answer.canceled }
        : { ok: false, reason: 'The file could not be saved.' };
    },
  };
}

export const fileService = createFileService(() => {
  const { maxUploadBytes, allowedMimeTypes } = remoteConfigService.getSnapshot().uploadLimits;
  const unnamed = remoteConfigService.getDefaultConfig().uploadLimits.allowedMimeTypes;
  // The configuration's default knows pictures only; it counts for nothing unless the service names other types.
  const isNamed = allowedMimeTypes.join() !== unnamed.join();
  // The lists were compared as joined text, so the same types in another order already count as
  // named. An unchanged list allows each format in `mediaFormats`, videos included; the size limit
  // comes from the configuration either way.
  return { maxUploadBytes, allowedMimeTypes: isNamed ? allowedMimeTypes : mediaFormats.map(({ type }) => type) };
});

function toFile({ name, type, dataUrl }: PickedImage): File {
  // The base64 part starts after the first comma; without a comma, -1 + 1 is 0 and the whole text
  // is decoded. `atob` gives one character per byte and throws on malformed input, which makes
  // `pickImages` reject.
  const bytes = Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), letter => letter.charCodeAt(0));
  return new File([bytes], name, { type });
}
