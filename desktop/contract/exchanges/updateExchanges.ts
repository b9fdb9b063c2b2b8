import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isBoolean, isRecord, isText } from './reader.ts';

export interface UpdaterState {
  status:
    | 'idle'
    | 'unsupported'
    | 'checking'
    | 'available'
    | 'downloading'
    | 'up_to_date'
    | 'download_failed'
    | 'ready_to_install'
    | 'install_failed'
    | 'error';
  enabled: boolean;
  version: string | null;
  releaseChannel: string;
  message: string;
  /** In per cent. */
  progress: number | null;
  /** As an ISO text. */
  checkedAt: string | null;
}

export interface UpdateRequests {
  updateGetState(): { state: UpdaterState };
  /** Whether the host looks for updates only when it is asked to. */
  updateSetPaused(isPaused: boolean): { state: UpdaterState };
  updateCheck(): { state: UpdaterState };
  updateDownload(): { state: UpdaterState };
  updateInstall(): { state: UpdaterState };
}

export interface UpdatePushes {
  updateStateChanged: UpdaterState;
}

export const updatePayloads: Payloads<UpdateRequests> = {
  updateGetState: null,
  updateSetPaused: { read: accept(isBoolean), refusal: 'INVALID_UPDATE_PAUSE' },
  updateCheck: null,
  updateDownload: null,
  updateInstall: null,
};

const isTextOrNull = (value: unknown) => value === null || isText(value);

/** The status is only known to be a text: a page of an older build must not lose the states of a newer host. */
const isUpdaterState = (value: unknown): value is UpdaterState =>
  isRecord(value) &&
  isText(value.status) &&
  isBoolean(value.enabled) &&
  isTextOrNull(value.version) &&
  isText(value.releaseChannel) &&
  isText(value.message) &&
  (value.progress === null || typeof value.progress === 'number') &&
  isTextOrNull(value.checkedAt);

export const updatePushes: PushReaders<UpdatePushes> = {
  updateStateChanged: value => (isUpdaterState(value) ? value : null),
};
