import { bridge } from '../bridge/bridge.ts';
import { loggingService } from '../logging/loggingService.ts';
import { authGatewaySettings, resolveAuthGatewayUrl } from './authGateway.ts';
import { buildSettings } from './buildSettings.ts';
import { type ReleaseChannel, resolveReleaseChannel } from './clientVersion.ts';
import { type DataSourceMode, resolveDataSourceSelection } from './dataSourceSelection.ts';
import { type BuildSettings, splitSetting } from './readBuildSettings.ts';
import { readReleaseE2eEndpoint } from './releaseE2eEndpoint.ts';

export interface AppConfiguration {
  readonly name: string;
  readonly identifier: string;
  readonly version: string;
  readonly environment: string;
  readonly releaseChannel: ReleaseChannel;
  readonly build: { readonly date: string; readonly commitShort: string };
  readonly runtimeTarget: string;
  /** Empty when there is no media server. */
  readonly liveKit: { readonly url: string };
  readonly supabase: {
    readonly url: string;
    readonly anonKey: string;
    readonly googleOAuthEnabled: boolean;
    readonly appleOAuthEnabled: boolean;
    readonly steamOAuthEnabled: boolean;
    readonly emailVerificationRedirectUrl: string;
    readonly passwordResetRedirectUrl: string;
  };
  /** Empty when the build named an address that isn't the service's: sign-in through providers is then refused. */
  readonly authGatewayUrl: string;
  /** The web origin of the product's public pages, for links that people share. */
  readonly appOrigin: string;
  readonly serviceDomain: string;
  readonly statusPageUrl: string;
  readonly remoteConfigUrl: string;
  readonly dataSource: DataSourceMode;
  readonly dataSourceExplicit: boolean;
  readonly dataSourceConfigurationError?: string;
  readonly demoMode: boolean;
  readonly features: { readonly companionMode: boolean };
  /** Always empty in production and on the stable channel. */
  readonly unreleasedFeatures: readonly string[];
}

export function createAppConfiguration(
  settings: BuildSettings,
  endpoint: ReturnType<typeof readReleaseE2eEndpoint> = null,
): AppConfiguration {
  const environment = settings.VITE_APP_ENVIRONMENT;
  const releaseChannel = resolveReleaseChannel(settings.VITE_RELEASE_CHANNEL, environment, settings.VITE_APP_VERSION);
  const demoMode = settings.VITE_DEMO_MODE === 'true';
  const released = environment === 'production' || releaseChannel === 'stable';
  return Object.freeze({
    name: 'Corvela',
    identifier: 'com.zuvan.desktop',
    version: settings.VITE_APP_VERSION,
    environment,
    releaseChannel,
    build: Object.freeze({ date: settings.VITE_BUILD_DATE, commitShort: settings.VITE_BUILD_COMMIT }),
    runtimeTarget: settings.VITE_RUNTIME_TARGET,
    liveKit: Object.freeze({ url: settings.VITE_LIVEKIT_URL }),
    supabase: Object.freeze({
      url: endpoint?.url ?? settings.VITE_SUPABASE_URL.replace(/\/+$/, ''),
      anonKey: endpoint?.anonKey ?? settings.VITE_SUPABASE_ANON_KEY,
      googleOAuthEnabled: settings.VITE_GOOGLE_OAUTH === 'true',
      appleOAuthEnabled: settings.VITE_APPLE_OAUTH === 'true',
      steamOAuthEnabled: settings.VITE_STEAM_OAUTH === 'true',
      emailVerificationRedirectUrl: settings.VITE_EMAIL_VERIFICATION_REDIRECT,
      passwordResetRedirectUrl: settings.VITE_PASSWORD_RESET_REDIRECT,
    }),
    authGatewayUrl: readAuthGatewayUrl(settings),
    appOrigin: settings.VITE_APP_ORIGIN || `https://app.${settings.VITE_SERVICE_DOMAIN}`,
    serviceDomain: settings.VITE_SERVICE_DOMAIN,
    statusPageUrl: settings.VITE_STATUS_PAGE_URL,
    remoteConfigUrl: settings.VITE_REMOTE_CONFIG_URL,
    ...resolveDataSourceSelection(settings.VITE_DATA_SOURCE, { environment, demoMode, releaseChannel }),
    demoMode,
    features: Object.freeze({ companionMode: settings.VITE_COMPANION_MODE === 'true' }),
    unreleasedFeatures: Object.freeze(released ? [] : splitSetting(settings.VITE_UNRELEASED_FEATURES)),
  });
}

/** The build refuses a wrong address already; a page that has one all the same must still open. */
function readAuthGatewayUrl(settings: BuildSettings): string {
  try {
    return resolveAuthGatewayUrl(authGatewaySettings(settings));
  } catch (error) {
    loggingService.logError('Auth gateway address refused.', { error }, 'configuration');
    return '';
  }
}

export const appConfiguration = createAppConfiguration(buildSettings, readReleaseE2eEndpoint(bridge()));
