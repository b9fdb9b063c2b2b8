import { appConfiguration } from './appConfiguration.ts';
import { platformSellerIdentity } from './platformSeller.ts';

const address = (name: string) => `${name}@${appConfiguration.serviceDomain}`;

export const legalConfig = Object.freeze({
  /** The package of documents that this build shows. */
  currentVersion: '1.0',
  termsVersion: '1',
  privacyVersion: '1',
  /** What stands beside the version, in the language of the documents. */
  effectiveLabel: 'beta dönemi taslağı',
  contactEmail: address('support'),
  privacyEmail: address('privacy'),
  securityEmail: address('security'),
  website: `https://${appConfiguration.serviceDomain}`,
  /** Who makes and offers the product. */
  company: platformSellerIdentity,
});
