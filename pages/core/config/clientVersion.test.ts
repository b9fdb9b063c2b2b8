/*
 * Pins the version rules with tables of cases, from ranking two versions to choosing a channel.
 * Every row runs as a test of its own.
 */
import { expect, test } from 'vitest';
import { compareVersions, evaluateClientVersion, parseVersion, resolveReleaseChannel } from './clientVersion.ts';

// Numeric identifiers have to rank as numbers: as text, "beta.10" would come before "beta.2".
test.each([
  ['1.0.0-beta.2', '1.0.0-beta.10', -1],
  ['1.0.0', '1.0.0-rc.1', 1],
  ['1.0.0-rc', '1.0.0-rc.1', -1],
  ['1.0.0-1', '1.0.0-alpha', -1],
  ['v1.2.3', '1.2.3+build.7', 0],
  ['1.10.0', '1.9.9', 1],
  ['1.2', '1.2.0', null],
])('%s compared with %s gives %s', (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected);
});

test.each(['1.0', '1.0.0-', '1.0.0-a..b', 'x1.0.0', 7, null])('%j is no version', text => {
  expect(parseVersion(text)).toBeNull();
});

// Unreadable versions don't block: "soon" as the recommendation still leaves "supported", and
// "nightly" as the client's own version gives "unknown".
test.each([
  ['0.9.0', '1.0.0', '0.5.0', 'update_required', true],
  ['1.1.0', '1.0.0', '1.2.0', 'update_recommended', false],
  ['1.1.0', '1.0.0', 'soon', 'supported', false],
  ['nightly', '1.0.0', '1.0.0', 'unknown', false],
])('%s with minimum %s and recommendation %s is %s', (current, minimum, recommended, status, blocking) => {
  const policy = {
    minimumSupportedVersion: minimum,
    recommendedClientVersion: recommended,
    latestVersion: '2.0.0',
    source: 'remote',
  };
  expect(evaluateClientVersion(policy, current)).toMatchObject({ status, blocking, source: 'remote' });
});

// A beta tag beats the configured "stable", but an alpha tag decides nothing, so "rc" stands.
test.each([
  ['dev', 'production', '1.0.0', 'stable'],
  ['stable', 'test', '1.0.0-beta.3', 'beta'],
  ['rc', 'test', '1.0.0-alpha.1', 'rc'],
  ['nightly', 'beta', '1.0.0-alpha.1', 'beta'],
  ['nightly', 'test', 'v1.0.0', 'dev'],
  [undefined, undefined, undefined, 'dev'],
])('channel %s in %s at version %s resolves to %s', (configured, environment, version, expected) => {
  expect(resolveReleaseChannel(configured, environment, version)).toBe(expected);
});
