import type { BuildSettings } from './readBuildSettings.ts';

export interface AuthGatewaySettings {
  context: 'renderer' | 'server';
  serviceDomain: string;
  gatewayUrl: string;
  /** "true", "false" or empty. */
  testGateway: string;
  testGatewayUrl: string;
  environment: string;
  backendUrl: string;
}

const authGatewayOrigin = (serviceDomain: string): string => `https://auth.${serviceDomain}`;

/** A developer's backend on this machine brings its own. */
const localGateway = (environment: string, backendUrl: string): string | undefined =>
  environment === 'development' && backendUrl.startsWith('http://127.0.0.1:')
    ? `${backendUrl}/functions/v1/auth-gateway`
    : undefined;

export const authGatewaySettings = (settings: BuildSettings): AuthGatewaySettings => ({
  context: 'renderer',
  serviceDomain: settings.VITE_SERVICE_DOMAIN,
  gatewayUrl:
    settings.VITE_AUTH_GATEWAY_URL ||
    (localGateway(settings.VITE_APP_ENVIRONMENT, settings.VITE_SUPABASE_URL) ??
      authGatewayOrigin(settings.VITE_SERVICE_DOMAIN)),
  testGateway: settings.VITE_AUTH_TEST_GATEWAY,
  testGatewayUrl: settings.VITE_AUTH_TEST_GATEWAY_URL,
  environment: settings.VITE_APP_ENVIRONMENT,
  backendUrl: settings.VITE_SUPABASE_URL,
});

/** The service's project for tests of the real gateway: no other backend may be used with a test gateway. */
const testProject = (serviceDomain: string) => ({
  backendOrigin: `https://backend.test.${serviceDomain}`,
  gateways: [
    `https://auth.test.${serviceDomain}`,
    `https://backend.test.${serviceDomain}/functions/v1/registration-gateway`,
  ],
});

const testEnvironments = { renderer: ['test', 'development'], server: ['test'] };

/** The address that registration and sign-in go through. Raises an error whose message is a code. */
export function resolveAuthGatewayUrl(settings: AuthGatewaySettings): string {
  const { context, serviceDomain, gatewayUrl, testGateway, testGatewayUrl, environment, backendUrl } = settings;
  if (!Object.hasOwn(testEnvironments, context)) throw new Error('AUTH_GATEWAY_CONTEXT_INVALID');
  const isLocal = gatewayUrl === localGateway(environment, backendUrl);
  if (!isLocal && originOf(gatewayUrl) !== authGatewayOrigin(serviceDomain)) {
    throw new Error('AUTH_GATEWAY_PRODUCTION_ORIGIN_INVALID');
  }
  if (!['', 'true', 'false'].includes(testGateway)) throw new Error('AUTH_TEST_GATEWAY_FLAG_INVALID');
  if (testGateway !== 'true') {
    if (testGatewayUrl) throw new Error('AUTH_TEST_GATEWAY_OPT_IN_REQUIRED');
    return gatewayUrl;
  }
  if (!testEnvironments[context].includes(environment)) throw new Error('AUTH_TEST_GATEWAY_ENVIRONMENT_INVALID');
  const project = testProject(serviceDomain);
  if (originOf(backendUrl) !== project.backendOrigin) throw new Error('AUTH_TEST_GATEWAY_PROJECT_MISMATCH');
  const gateway = project.gateways.find(address => address === testGatewayUrl.replace(/\/$/, ''));
  if (!gateway) throw new Error('AUTH_TEST_GATEWAY_ORIGIN_MISMATCH');
  return gateway;
}

const originOf = (address: string) => (URL.canParse(address) ? new URL(address).origin : null);
