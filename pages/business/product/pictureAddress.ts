import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import type { ValueOf } from '#core/values/replyFields.ts';
import type { pictureDelivery } from './publishedProduct.ts';

/** Undefined while there is no backend to load it from. */
export const pictureAddress = ({ bucket, path }: ValueOf<typeof pictureDelivery>): string | undefined =>
  getSupabaseClient()?.storage.from(bucket).getPublicUrl(path).data.publicUrl;
