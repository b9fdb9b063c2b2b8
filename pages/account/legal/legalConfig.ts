import { appConfiguration } from '#core/config/appConfiguration.ts';

export const legalConfig = Object.freeze({
  /** The package of documents that this build shows. */
  currentVersion: '1.0',
  termsVersion: '1',
  privacyVersion: '1',
  contactEmail: `support@${appConfiguration.serviceDomain}`,
});
