import type { ReleaseE2eFixture } from '../contract/bridge.ts';
import { serviceDomain } from '../contract/serviceDomain.ts';
import { evaluateReleaseE2eTarget } from './loopbackTarget.ts';
import type { ReleaseE2eDecision } from './releaseE2eLaunch.ts';

const prefix = '--zuvan-release-e2e-';

/** Asks the page for its start-up failure, so that the run can see it recover. */
export const startupRecoveryArgument = '--zuvan-final-e2e-startup-recovery=1';

const fixtureAddress = /^(?:pr17-[a-z\d-]{1,40}|e2e-temp-[a-f\d]{12}-[ab])$/;
const fixtureDomain = `@test.${serviceDomain}`;
const userId = /^[a-f\d]{8}(?:-[a-f\d]{4}){3}-[a-f\d]{12}$/;

/** What the host tells the main page of a verification run: the backend, and the accounts to sign in with. */
export function releaseE2eRendererArguments(
  decision: ReleaseE2eDecision,
  env: Record<string, string | undefined>,
): string[] {
  if (!decision.active || !decision.ok) return [];
  const endpoint = [`${prefix}url=${decision.url}`, `${prefix}anon=${decision.anonKey}`];
  if (decision.ownerReview) return endpoint;
  const accounts = {
    email: lowerCase(env.ZUVAN_E2E_FIXTURE_EMAIL),
    password: env.ZUVAN_E2E_FIXTURE_PASSWORD ?? '',
    other: lowerCase(env.ZUVAN_E2E_OTHER_USER_ID),
    outsider: lowerCase(env.ZUVAN_E2E_OUTSIDER_USER_ID),
  };
  const all = [...endpoint, ...Object.entries(accounts).map(([name, value]) => `${prefix}${name}=${value}`)];
  return readReleaseE2eFixture(all) ? all : endpoint;
}

/** The page's end of the above. It trusts the command line no more than the host trusts its environment. */
export function readReleaseE2eArguments(argv: readonly string[]): { url: string; anonKey: string } | null {
  const { url, anon } = readArguments(argv);
  const target = evaluateReleaseE2eTarget(url, anon);
  return target.ok ? { url: target.url, anonKey: target.anonKey } : null;
}

export function readReleaseE2eFixture(argv: readonly string[]): ReleaseE2eFixture | null {
  if (!readReleaseE2eArguments(argv)) return null;
  const { password = '', ...given } = readArguments(argv);
  const email = lowerCase(given.email);
  const otherUserId = lowerCase(given.other);
  const outsiderUserId = lowerCase(given.outsider);
  const isFixture = email.endsWith(fixtureDomain) && fixtureAddress.test(email.slice(0, -fixtureDomain.length));
  if (!isFixture || !/^[^\s=]{12,128}$/.test(password)) return null;
  return userId.test(otherUserId) && userId.test(outsiderUserId)
    ? { email, password, otherUserId, outsiderUserId }
    : null;
}

/** A later argument replaces an earlier one of its name. */
function readArguments(argv: readonly string[]): Record<string, string | undefined> {
  return Object.fromEntries(
    argv
      .filter(argument => argument.startsWith(prefix) && argument.includes('='))
      .map(argument => {
        const end = argument.indexOf('=');
        return [argument.slice(prefix.length, end), argument.slice(end + 1)];
      }),
  );
}

const lowerCase = (text = '') => text.trim().toLowerCase();
