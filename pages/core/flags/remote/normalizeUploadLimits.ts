import { isRecord } from '../../values/isRecord.ts';
import type { RemoteClientConfig } from '../remoteConfigModel.ts';

/** For files in messages, as long as the backend names no other limit. */
const defaultUploadBytes = 10 * 1024 ** 2;
/** The backend's storage takes no larger ones, whatever limit it names. */
const largestUploadBytes = 50 * 1024 ** 2;
const defaultMediaTypes = ['image/png', 'image/jpeg', 'image/webp', 'image/gif'];
const mediaTypeForm = /^[\dA-Za-z.+-]{1,64}\/[\dA-Za-z.+-]{1,64}$/;

export function normalizeUploadLimits(value: unknown): RemoteClientConfig['uploadLimits'] {
  const { maxUploadBytes, allowedMimeTypes } = isRecord(value) ? value : {};
  const isMediaType = (type: unknown): type is string => typeof type === 'string' && mediaTypeForm.test(type);
  const types = Array.isArray(allowedMimeTypes) ? allowedMimeTypes.filter(isMediaType).slice(0, 16) : [];
  return Object.freeze({
    maxUploadBytes: Number.isFinite(maxUploadBytes)
      ? Math.min(Math.max(maxUploadBytes as number, 1), largestUploadBytes)
      : defaultUploadBytes,
    allowedMimeTypes: Object.freeze(types.length ? types : defaultMediaTypes),
  });
}
