import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { type PlainRefusal, type PlainResult, refusal } from '#core/values/plainResult.ts';
import { brandingBucket } from './controlledImageUrl.ts';

export type BrandingKind = 'icon' | 'banner';

export interface BrandingUploadOptions {
  onProgress?(progress: { percent: number; stage: 'validating' | 'uploading' | 'finalizing' }): void;
  signal?: AbortSignal;
}

/** An image of the demo data is its own address and stored nowhere. */
type UploadAnswer = PlainResult<{ url: string; storagePath?: string }>;

const extensions = new Map([
  ['image/png', 'png'],
  ['image/jpeg', 'jpg'],
  ['image/webp', 'webp'],
]);
const limits = { icon: { name: 'Icons', megabytes: 2 }, banner: { name: 'Banners', megabytes: 6 } };
const canceled = refusal('Upload canceled.');

export function createCommunityBrandingService({ getClient, isDemo }: ServiceBackend) {
  function validate(file: File, kind: BrandingKind): { ok: true } | PlainRefusal {
    const { name, megabytes } = limits[kind];
    if (!extensions.has(file.type)) return refusal('Choose a PNG, JPG, or WEBP image.');
    const fits = file.size > 0 && file.size <= megabytes * 1_048_576;
    return fits ? { ok: true } : refusal(`${name} must be ${megabytes} MB or smaller.`);
  }

  /** For who couldn't save the address of an upload. */
  async function remove(storagePath: string): Promise<void> {
    const reply = await getClient()?.storage.from(brandingBucket).remove([storagePath]);
    if (reply?.error) loggingService.logWarn('A community picture is left over', { storagePath, error: reply.error });
  }

  return {
    validate,
    remove,

    /** The community's id, or "draft" as long as it has none. */
    async upload(
      target: string,
      kind: BrandingKind,
      file: File,
      { onProgress, signal }: BrandingUploadOptions = {},
    ): Promise<UploadAnswer> {
      onProgress?.({ percent: 5, stage: 'validating' });
      const verdict = validate(file, kind);
      if (!verdict.ok) return verdict;
      if (signal?.aborted) return canceled;
      if (isDemo) {
        const url = await readDataAddress(file);
        if (signal?.aborted) return canceled;
        if (!url) return refusal('Corvela could not prepare the branding preview.');
        onProgress?.({ percent: 100, stage: 'finalizing' });
        return { ok: true, data: { url } };
      }
      const bucket = getClient()?.storage.from(brandingBucket);
      if (!bucket) return refusal('Community branding storage is unavailable.');
      const storagePath = `${target}/${kind}/${crypto.randomUUID()}.${extensions.get(file.type)}`;
      onProgress?.({ percent: 30, stage: 'uploading' });
      const { error } = await bucket.upload(storagePath, file, {
        cacheControl: '3600',
        contentType: file.type,
        upsert: false,
      });
      if (error) {
        loggingService.logWarn('A community picture could not be uploaded', { kind, error });
        return refusal(`Corvela could not upload the community ${kind}.`);
      }
      if (signal?.aborted) {
        await remove(storagePath);
        return canceled;
      }
      onProgress?.({ percent: 88, stage: 'finalizing' });
      const url = bucket.getPublicUrl(storagePath).data.publicUrl;
      if (!url) {
        await remove(storagePath);
        return refusal('Corvela could not resolve the uploaded branding asset.');
      }
      onProgress?.({ percent: 100, stage: 'finalizing' });
      return { ok: true, data: { url, storagePath } };
    },
  };
}

export const communityBrandingService = createCommunityBrandingService(serviceBackend);

const readDataAddress = (file: File): Promise<string | undefined> =>
  new Promise(resolve => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => resolve(undefined);
    reader.readAsDataURL(file);
  });
