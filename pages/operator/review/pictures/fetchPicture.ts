import { pictureTypes } from '#business/products/pictureUpload.ts';
import { type BackendAddress, fetchFunction } from '#core/backend/fetchFunction.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { apiVersion } from '#core/config/apiCompatibility.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** In milliseconds. The host gives up a second earlier. */
const patience = 25_000;

/** The function's own words for what all other refusals call by these names. */
const sameAs: Readonly<Record<string, string>> = {
  AUTH_REQUIRED: 'SESSION_INVALID',
  AUTH_INVALID: 'SESSION_INVALID',
  FORBIDDEN: 'PERMISSION_DENIED',
  SUPABASE_NOT_CONFIGURED: 'NOT_CONFIGURED',
};
/** For refusals that give no reason. */
const byStatus: Readonly<Record<number, string>> = { 401: 'SESSION_INVALID', 403: 'PERMISSION_DENIED' };
const unloaded = failure('MEDIA_NOT_AVAILABLE', 'A picture under review could not be loaded.');

/** The bytes of a picture that only operators see. */
export async function fetchPicture(
  getClient: ServiceBackend['getClient'],
  query: URLSearchParams,
  backend?: BackendAddress,
): Promise<ServiceResult<ArrayBuffer>> {
  const client = getClient();
  if (!client) return unloaded;
  try {
    const name = `business-product-root-review-media-v2?${query}`;
    const response = await fetchFunction(client, name, AbortSignal.timeout(patience), backend, {
      Accept: pictureTypes.join(),
      'X-Zuvan-API-Version': apiVersion,
    });
    if (response?.ok) return { ok: true, data: await response.arrayBuffer() };
    const said: unknown = await response?.json().catch(() => undefined);
    const reason = isRecord(said) && typeof said.code === 'string' ? said.code : undefined;
    const code = reason ? (sameAs[reason] ?? reason) : byStatus[response?.status ?? 401];
    return failure(code ?? unloaded.error.code, 'The backend refused a picture under review.');
  } catch {
    return failure('NETWORK', 'A picture under review did not arrive.');
  }
}
