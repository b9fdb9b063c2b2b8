import type { ServiceError } from '#core/values/serviceResult.ts';

const codes = ['PRODUCT_UNAVAILABLE', 'REVISION_CONFLICT', 'VARIANT_UNAVAILABLE'];

/** Whether something was refused because the business has changed the product since. */
export const isOutdated = ({ code }: ServiceError): boolean => codes.includes(code);
