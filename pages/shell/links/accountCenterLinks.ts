import type { UiLanguageCode } from '#contract/languages.ts';
import { accountLinks, isApprovedServiceUrl } from '#core/config/serviceAddresses.ts';

const origin = accountLinks.appOrigin;
const page = (name: string) => `${origin}/account/${name}`;

/** Pages of the account site. */
export const accountCenterLinks = Object.freeze({
  origin,
  profile: page('profile'),
  manageAccount: accountLinks.manageAccount,
  email: page('email'),
  connections: page('connections'),
  sessions: page('sessions'),
  security: page('security'),
  dataExport: page('data-export'),
  deactivate: page('deactivate'),
  deleteAccount: page('delete'),
  businessApply: `${origin}/business/apply`,
  billingForLocale: (locale: UiLanguageCode, invoices = false): string =>
    `${page('billing')}?locale=${locale}${invoices ? '&view=invoices' : ''}`,
});

/** Whether an address may be opened as a page of the account site. */
export const isSafeAccountLink = (address: string): boolean =>
  isApprovedServiceUrl(address) && new URL(address.trim()).origin === origin;
