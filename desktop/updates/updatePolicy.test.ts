import { expect, test } from 'vitest';
import { expectedDigest } from './expectedInstaller.ts';
import { releaseChannelOf } from './releaseChannel.ts';
import { readUpdateSource } from './updateSource.ts';

test.each([
  ['2.4.0', 'stable'],
  ['2.4.0+build.7', 'stable'],
  ['2.4.0-beta.3', 'beta'],
  ['2.4.0-Beta.3', null],
  ['2.4', null],
])('version %s is of the channel %s', (version, channel) => {
  expect(releaseChannelOf(version)).toBe(channel);
});

const feed = 'https://corvela.example/updates/';
const signer = 'AB'.repeat(32);
const manifest = { zuvanWindowsUpdateFeed: ` ${feed} `, zuvanWindowsUpdateSigner: signer.toLowerCase() };
const environment = {
  ZUVAN_UPDATE_FEED_URL: 'https://other.example/updates',
  ZUVAN_UPDATE_FEED_HOST_ALLOWLIST: '*.example, Other.example ,other.example:443',
  ZUVAN_UPDATE_SIGNER_SHA256: signer,
};

test.each<[version: string, manifest: object | null, environment: Record<string, string>, source: object | null]>([
  ['2.4.0', manifest, environment, { feed, signer, channel: 'stable' }],
  ['2.4.0', null, environment, { feed: 'https://other.example/updates', signer, channel: 'stable' }],
  ['2.4.0', { ...manifest, zuvanWindowsUpdateSigner: undefined }, environment, null],
  ['2.4.0-alpha.1', manifest, {}, null],
  ['2.4.0', manifest, { ZUVAN_RELEASE_CHANNEL: 'beta' }, null],
  ['2.4.0-rc.1', manifest, { ZUVAN_RELEASE_CHANNEL: ' RC ' }, { feed, signer, channel: 'rc' }],
  ['2.4.0', manifest, { ZUVAN_ISOLATED_LOCAL_BUILD: '1' }, null],
])('version %s with %j and %j takes updates from %j', (version, built, launched, source) => {
  expect(readUpdateSource(version, built, launched)).toEqual(source);
});

test.each([
  'http://corvela.example/updates',
  'https://ada@corvela.example/updates',
  'https://corvela.example:443/updates',
  'https://corvela.example/updates?a=b',
  'https://corvela.example/updates#a',
  'https://www.corvela.example/updates',
  String.raw`https://corvela.example\@elsewhere.example/`,
])('%s is no feed', zuvanWindowsUpdateFeed => {
  expect(readUpdateSource('2.4.0', { ...manifest, zuvanWindowsUpdateFeed }, {})).toBeNull();
});

const sha512 = `${'a'.repeat(85)}g==`;
const file = (name: string, digest = sha512) => ({ url: name, sha512: digest });
const beta = 'Corvela-Setup-2.4.0-beta.3-beta-Windows-x64.exe';

test.each([
  [{ files: [file(beta)] }, sha512],
  [{ files: [file(`${feed}${beta}`)], packages: null }, sha512],
  [{ files: [file(beta), file(beta)] }, null],
  [{ files: [file(beta)], packages: {} }, null],
  [{ files: [file(beta, `${'a'.repeat(85)}G==`)] }, null],
  [{ files: [file('Corvela-Setup-2.4.0-stable-Windows-x64.exe')] }, null],
  [{ files: [file(`https://elsewhere.example/${beta}`)] }, null],
  [{ files: [file(`${beta}#a`)] }, null],
])('the installer of %j has the digest %s', (update, digest) => {
  expect(expectedDigest({ version: '2.4.0-beta.3', ...update }, feed)).toBe(digest);
});
