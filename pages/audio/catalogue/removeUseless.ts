import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

interface Replacement {
  readonly bucket: string;
  readonly path: string;
  /** What stood in its place until now. */
  readonly replaced: string | null;
}

/**
 * Removes the file that nobody needs any more, once a row was to take another one. While nobody knows which of them the
 * row names, both stay: a file too many harms nobody.
 */
export async function removeUseless(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  answer: ServiceResult,
  { bucket, path, replaced }: Replacement,
): Promise<void> {
  const useless = answer.ok ? replaced : path;
  if (useless && !isUnclear(answer)) await getClient()?.storage.from(bucket).remove([useless]);
}
