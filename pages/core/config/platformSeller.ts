import { buildSettings } from './buildSettings.ts';

/** The seller of record: name and tax number. */
export const platformSellerIdentity = Object.freeze({
  sellerDisplayName: buildSettings.VITE_SELLER_NAME,
  vkn: buildSettings.VITE_SELLER_VKN,
});
