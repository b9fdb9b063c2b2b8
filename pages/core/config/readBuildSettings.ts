/** The same in every build unless the build says otherwise. */
const common = {
  VITE_DATA_SOURCE: 'supabase',
  VITE_APP_ENVIRONMENT: 'development',
  VITE_APP_VERSION: '',
  VITE_RELEASE_CHANNEL: '',
  VITE_DEMO_MODE: 'false',
  VITE_SUPABASE_URL: '',
  VITE_SUPABASE_ANON_KEY: '',
  VITE_LIVEKIT_URL: '',
  VITE_GOOGLE_OAUTH: 'false',
  VITE_APPLE_OAUTH: 'false',
  VITE_STEAM_OAUTH: 'false',
  VITE_EMAIL_VERIFICATION_REDIRECT: '',
  VITE_PASSWORD_RESET_REDIRECT: '',
  VITE_SERVICE_DOMAIN: 'corvela.example',
  /** Empty for the gateway of the service's domain. */
  VITE_AUTH_GATEWAY_URL: '',
  VITE_AUTH_TEST_GATEWAY: '',
  VITE_AUTH_TEST_GATEWAY_URL: '',
  /** Stand-ins for the pages of providers such as Google, by provider. Empty for the real ones. */
  VITE_PROVIDER_PAGES: '',
  VITE_ACCOUNT_ORIGIN: '',
  /** The portal where people prove their age; the same name with "www." counts as well. */
  VITE_AGE_PORTAL_HOST: 'turkiye.gov.tr',
  /** Where the product's public pages link to. Empty for the one of the service's domain. */
  VITE_APP_ORIGIN: '',
  /** Comma-separated. Empty in a release, else links to this machine count as the service's own. */
  VITE_DEV_ORIGINS: '',
  /** Features that the release manifest hides, switched on for development: their keys, comma-separated, or "all". */
  VITE_UNRELEASED_FEATURES: '',
  VITE_REMOTE_CONFIG_URL: '',
  VITE_STATUS_PAGE_URL: '',
  /** Anything but "true" makes a build without the small companion windows. */
  VITE_COMPANION_MODE: 'true',
  VITE_ERROR_REPORTS: '',
  VITE_ERROR_REPORTS_DSN: '',
  VITE_ERROR_REPORTS_ENVIRONMENT: '',
  VITE_ERROR_REPORTS_RELEASE: '',
  VITE_SELLER_NAME: 'Corvela Sample Seller',
  VITE_SELLER_VKN: '0000000000',
  VITE_SELLER_ADDRESS: 'Örnek Mahallesi, Deneme Sokak 1, İstanbul',
  /** How people pay, as it stands on their invoices. */
  VITE_PAYMENT_METHOD: 'Kart / tami',
  VITE_PAYMENT_PROCESSOR: 'Garanti Ödeme ve Elektronik Para Hizmetleri A.Ş.',
  /** Where people support the project that the service supports, and its goal in euros. */
  VITE_PROJECT_WEBSITE_URL: '',
  VITE_PROJECT_DONATE_URL: '',
  VITE_PROJECT_SUPPORT_URL: '',
  VITE_PROJECT_CAMPAIGN_URL: '',
  VITE_PROJECT_COMMUNITY_URL: '',
  VITE_PROJECT_REDDIT_URL: '',
  VITE_PROJECT_INSTAGRAM_URL: '',
  VITE_PROJECT_GOAL: '',
  VITE_BUILD_DATE: '',
  VITE_BUILD_COMMIT: '',
  VITE_RUNTIME_TARGET: 'desktop',
};

export type BuildSettings = Readonly<Record<keyof typeof common, string>>;

/**
 * A developer's build needs no setup: it talks to the local backend and media server. The page server replaces these
 * addresses in the built files when they run on other ports, so they have to stand there as they are written here.
 */
const developer: Partial<BuildSettings> = {
  VITE_APP_VERSION: '1.0.0-dev.0',
  VITE_RELEASE_CHANNEL: 'dev',
  VITE_SUPABASE_URL: 'http://127.0.0.1:55421',
  VITE_SUPABASE_ANON_KEY: 'sb_publishable_local',
  VITE_LIVEKIT_URL: 'ws://127.0.0.1:55422',
  VITE_GOOGLE_OAUTH: 'true',
  VITE_APPLE_OAUTH: 'true',
  VITE_STEAM_OAUTH: 'true',
  VITE_PROVIDER_PAGES: 'http://127.0.0.1:55421/functions/v1/provider-pages',
  VITE_EMAIL_VERIFICATION_REDIRECT: 'zuvan://auth/verify-email',
  VITE_PASSWORD_RESET_REDIRECT: 'zuvan://auth/reset-password',
  VITE_ACCOUNT_ORIGIN: 'http://127.0.0.1:55421',
  VITE_DEV_ORIGINS: 'http://127.0.0.1:55421,http://127.0.0.1:55420',
};

/** A demo brings its own backend. This name leads nowhere, so that nothing can leave the page even by mistake. */
const demo: Partial<BuildSettings> = {
  VITE_SUPABASE_URL: 'https://demo.invalid',
  VITE_SUPABASE_ANON_KEY: 'sb_publishable_local',
  VITE_LIVEKIT_URL: '',
  VITE_REMOTE_CONFIG_URL: '',
  VITE_ERROR_REPORTS: '',
  VITE_ERROR_REPORTS_DSN: '',
};

/** Reads a build's values. Whoever names an environment other than "development" gets none of the developer's values. */
export function readBuildSettings(given: Record<string, unknown>): BuildSettings {
  const settings = { ...common, ...((given.VITE_APP_ENVIRONMENT ?? 'development') === 'development' && developer) };
  for (const name of Object.keys(common) as (keyof BuildSettings)[]) {
    const value = given[name];
    if (typeof value === 'string') settings[name] = value.trim();
  }
  return settings.VITE_DATA_SOURCE === 'mock' ? { ...settings, ...demo } : settings;
}

/** Reads a setting that holds several values, separated by commas. */
export const splitSetting = (text: string): string[] =>
  text
    .split(',')
    .map(part => part.trim())
    .filter(Boolean);
