import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { type PublishedPicture, publishedPicturePath, publishedPictures } from './pictureDelivery.ts';

/** Undefined while there is no backend to load it from. */
export const pictureAddress = (picture: PublishedPicture): string | undefined =>
  getSupabaseClient()?.storage.from(publishedPictures).getPublicUrl(publishedPicturePath(picture)).data.publicUrl;
