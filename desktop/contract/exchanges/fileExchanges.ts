import { isTextExportFilename } from '../files/fileNames.ts';
import { normalizeExternalUrl } from '../links/externalUrl.ts';
import type { Payloads } from './exchange.ts';
import { accept, hasOnlyKeys, isOneOf, isRecord, isText } from './reader.ts';

export interface PickedImage {
  name: string;
  /** The media type. */
  type: string;
  size: number;
  dataUrl: string;
}

export type AppFolder = 'logs' | 'downloads' | 'userData';

/** Files, clipboard, links out of the application and its folders. */
export interface FileRequests {
  filePickImages(): { canceled: boolean; files: PickedImage[] };
  fileSaveText(file: { defaultPath?: string; content: string }): { canceled: boolean };
  clipboardReadText(): { text: string };
  clipboardWriteText(text: string): void;
  externalOpenUrl(url: string): { url: string };
  appOpenPath(target: AppFolder): { target: AppFolder };
}

const longestExport = 2 * 1024 * 1024;

/** Bounds what is written to the clipboard and what is read from it. */
export const MAX_CLIPBOARD_TEXT_LENGTH = 1024 * 1024;

function parseSaveTextPayload(value: unknown): { defaultPath: string; content: string } | null {
  if (!isRecord(value) || !hasOnlyKeys(value, 'defaultPath', 'content')) return null;
  const { defaultPath = 'zuvan-export.txt', content } = value;
  if (!isText(content, longestExport) || new TextEncoder().encode(content).length > longestExport) return null;
  return isTextExportFilename(defaultPath) ? { defaultPath, content } : null;
}

const parseClipboardWritePayload = (value: unknown): string | null =>
  isText(value) ? value.slice(0, MAX_CLIPBOARD_TEXT_LENGTH) : null;

export const filePayloads: Payloads<FileRequests> = {
  filePickImages: null,
  fileSaveText: { read: parseSaveTextPayload, refusal: 'INVALID_SAVE_TEXT_PAYLOAD' },
  clipboardReadText: null,
  clipboardWriteText: { read: parseClipboardWritePayload, refusal: 'INVALID_CLIPBOARD_TEXT' },
  externalOpenUrl: { read: normalizeExternalUrl, refusal: 'UNSAFE_EXTERNAL_URL' },
  appOpenPath: {
    read: accept(isOneOf<AppFolder>('logs', 'downloads', 'userData')),
    refusal: 'INVALID_OPEN_PATH_TARGET',
  },
};
