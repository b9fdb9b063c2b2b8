import { buildSettings } from './buildSettings.ts';

/** The seller of record. */
export const platformSellerIdentity = Object.freeze({
  sellerDisplayName: buildSettings.VITE_SELLER_NAME,
  vkn: buildSettings.VITE_SELLER_VKN,
  postalAddress: buildSettings.VITE_SELLER_ADDRESS,
});
