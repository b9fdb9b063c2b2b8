import type { ServiceBackend } from '#core/backend/serviceBackend.ts';

export const brandingBucket = 'community-branding';

/** Whether an address is a picture uploaded for a community, and none from elsewhere that could watch its readers. */
export function isControlledCommunityImageUrl({ getClient }: ServiceBackend, address: string): boolean {
  const uploads = getClient()?.storage.from(brandingBucket).getPublicUrl('').data.publicUrl;
  // Read as browsers do, so that no "/../" leads out of the bucket.
  return address.length <= 2_048 && Boolean(uploads && URL.parse(address)?.href.startsWith(uploads));
}
