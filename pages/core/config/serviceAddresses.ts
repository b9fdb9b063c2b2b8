import { appConfiguration } from './appConfiguration.ts';
import { buildSettings } from './buildSettings.ts';
import { type BuildSettings, splitSetting } from './readBuildSettings.ts';

const serviceHosts = ['', 'www.', 'account.', 'auth.', 'support.', 'app.'];

const accountOrigin = resolveAccountOrigin(buildSettings);

/** The account site. Its other pages lie beside the overview, so callers replace the path. */
export const accountLinks = Object.freeze({
  appOrigin: accountOrigin,
  manageAccount: `${accountOrigin}/account/overview`,
});

/** The origin of the service's public web pages. */
export const serviceWebOrigin = `https://${appConfiguration.serviceDomain}`;

export const isApprovedServiceUrl = (url: string): boolean => isServiceUrl(url, buildSettings);

/** Whether an address lies on the gateway that registration and sign-in go through. */
export function isApprovedAuthGatewayUrl(url: string): boolean {
  const gateway = parseAddress(appConfiguration.authGatewayUrl);
  const address = parseAddress(url);
  if (!gateway || !address || address.origin !== gateway.origin) return false;
  const base = gateway.pathname.replace(/\/$/, '');
  return address.pathname === base || address.pathname.startsWith(`${base}/`);
}

/** Providers send people back to this address, followed by "/", the provider and "/callback". */
export const getAuthCallbackBaseUrl = (): string => appConfiguration.authGatewayUrl.replace(/\/$/, '');

export function resolveAccountOrigin(settings: BuildSettings): string {
  const production = `https://account.${settings.VITE_SERVICE_DOMAIN}`;
  if (!['development', 'test'].includes(settings.VITE_APP_ENVIRONMENT)) return production;
  const candidate = parseAddress(settings.VITE_ACCOUNT_ORIGIN || settings.VITE_APP_ORIGIN);
  if (!candidate || candidate.search || candidate.hash || candidate.pathname !== '/') return production;
  return developmentOrigins(settings).includes(candidate.origin) ? candidate.origin : production;
}

export function isServiceUrl(url: string, settings: BuildSettings): boolean {
  const address = parseAddress(url.trim());
  if (!address) return false;
  if (developmentOrigins(settings).includes(address.origin)) return true;
  return (
    address.protocol === 'https:' && serviceHosts.some(host => address.hostname === host + settings.VITE_SERVICE_DOMAIN)
  );
}

function developmentOrigins(settings: BuildSettings): string[] {
  return splitSetting(settings.VITE_DEV_ORIGINS);
}

/** Null for text that is no address and for addresses with a user name or password. */
function parseAddress(text: string): URL | null {
  const address = URL.parse(text);
  return address && !address.username && !address.password ? address : null;
}
