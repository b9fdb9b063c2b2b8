/*
 * Pins the decision for a launch, code by code. Two accepted launches, one for a release run and
 * one for a review, serve as the base, and the rows of each table override single fields of them.
 * A row therefore shows which check speaks first when the rest of the launch is in order.
 */
import { expect, test } from 'vitest';
import { evaluateReleaseE2eLaunch, type ReleaseE2eLaunch } from './releaseE2eLaunch.ts';

const key = 'sb_publishable_local';
/**
 * Has the three parts of a JWT, of which the middle one carries the claims. The padding is dropped
 * because JWTs are written without it.
 */
const tokenFor = (claims: string) => `head.${btoa(claims).replaceAll('=', '')}.tail`;

/**
 * The blanks around mode and key and the slash after the port are deliberate: the accepted
 * decision has to come out without them.
 */
const release: ReleaseE2eLaunch = {
  mode: ' 1 ',
  supabaseUrl: 'http://localhost:4000/',
  anonKey: ` ${key} `,
  userDataPath: '/ci/artifacts/pr17-e2e/run',
  isPackaged: true,
};
/**
 * Mode and address are written exactly here, since a review compares them as they stand. The
 * folder may keep its capitals and slashes, which are evened out before the comparison.
 */
const review: ReleaseE2eLaunch = {
  ...release,
  mode: '1',
  ownerReview: '1',
  localSupabaseOnly: '1',
  isolatedLocalBuild: '1',
  supabaseUrl: 'http://127.0.0.1:55421',
  userDataPath: 'D:/Artifacts/pr17-e2e/owner-review-profile',
};

test('accepts a backend on this machine', () => {
  const origin = 'http://localhost:4000';
  expect(evaluateReleaseE2eLaunch(release)).toEqual({
    active: true,
    ok: true,
    code: 'TEST_ONLY_LOOPBACK',
    url: origin,
    origin,
    anonKey: key,
  });
  expect(evaluateReleaseE2eLaunch(review)).toMatchObject({
    ok: true,
    code: 'OWNER_REVIEW_LOOPBACK',
    ownerReview: true,
    url: 'http://127.0.0.1:55421',
  });
});

// The first row has three faults, yet a blank mode ends the evaluation before any of them is
// looked at. An undefined folder counts as an empty one and is refused like the real profile. The
// address with 2048 letters is 2070 characters long. URL drops port 80 from an http address, so
// that row looks like the one without a port.
test.each<[code: string, change: Partial<ReleaseE2eLaunch>]>([
  ['PRODUCTION_DEFAULT', { mode: ' ', smokeMode: '1', supabaseUrl: 'https://anything' }],
  ['MODE_REJECTED', { mode: 'yes' }],
  ['MODE_CONFLICT', { smokeMode: ' 1' }],
  ['REAL_PROFILE_FORBIDDEN', { userDataPath: undefined }],
  ['REAL_PROFILE_FORBIDDEN', { userDataPath: 'C:\\Users\\a\\AppData\\Roaming\\Zuvan\\artifacts\\pr17-e2e\\run' }],
  ['PROFILE_FORBIDDEN', { userDataPath: '/tmp/run' }],
  ['URL_REQUIRED', { supabaseUrl: ' ' }],
  ['URL_REJECTED', { supabaseUrl: `http://localhost:4000/${'a'.repeat(2048)}` }],
  ['URL_REJECTED', { supabaseUrl: 'localhost' }],
  ['URL_REJECTED', { supabaseUrl: 'http://localhost' }],
  ['URL_REJECTED', { supabaseUrl: 'http://localhost:80' }],
  ['URL_REJECTED', { supabaseUrl: 'http://a@localhost:4000' }],
  ['URL_REJECTED', { supabaseUrl: 'http://localhost:4000/rest' }],
  ['URL_REJECTED', { supabaseUrl: 'http://localhost:4000?a' }],
  ['REMOTE_FORBIDDEN', { supabaseUrl: 'https://localhost:4000' }],
  ['REMOTE_FORBIDDEN', { supabaseUrl: 'http://127.0.0.2:4000' }],
  ['SERVICE_ROLE_FORBIDDEN', { anonKey: tokenFor('{"role":"service_role"}') }],
  ['SERVICE_ROLE_FORBIDDEN', { anonKey: 'my-Service-Role-key' }],
  ['ANON_KEY_REQUIRED', { anonKey: tokenFor('{"role":"authenticated"}') }],
  ['ANON_KEY_REQUIRED', { anonKey: tokenFor('anon') }],
])('answers %s to %j', (code, change) => {
  // Whole objects are compared, so a refusal that also carried an address, a key or a marker would
  // fail here.
  expect(evaluateReleaseE2eLaunch({ ...release, ...change })).toEqual({
    active: code !== 'PRODUCTION_DEFAULT',
    ok: code === 'PRODUCTION_DEFAULT',
    code,
  });
});

// The query alone would give URL_REJECTED, as a row above shows, so the mention of the service has
// to win. The marker comes back in lower case whatever the address used.
test('names the hosted service that an address mentions', () => {
  const supabaseUrl = 'http://localhost:4000/?next=https://Project.Supabase.CO';
  expect(evaluateReleaseE2eLaunch({ ...release, supabaseUrl })).toMatchObject({
    code: 'REMOTE_FORBIDDEN',
    marker: 'supabase.co',
  });
});

// An empty ownerReview still asks for a review and is then refused, and so does ownerReview
// without localSupabaseOnly. The slash after the port and the name localhost fail because the
// address is compared as text. A missing key gets the same code, as a review does not pass on the
// target's own refusal.
test.each<[code: string, change: Partial<ReleaseE2eLaunch>]>([
  ['OWNER_REVIEW_MODE_REJECTED', { ownerReview: '' }],
  ['OWNER_REVIEW_MODE_REJECTED', { localSupabaseOnly: undefined }],
  ['OWNER_REVIEW_MODE_REJECTED', { mode: ' 1' }],
  ['OWNER_REVIEW_MODE_REJECTED', { smokeMode: '1' }],
  ['OWNER_REVIEW_MODE_REJECTED', { isPackaged: false }],
  ['OWNER_REVIEW_PROFILE_FORBIDDEN', { userDataPath: '/artifacts/pr17-e2e/owner-review-profile' }],
  ['OWNER_REVIEW_PROFILE_FORBIDDEN', { userDataPath: 'D:/a/../artifacts/pr17-e2e/owner-review-profile' }],
  ['OWNER_REVIEW_PROFILE_FORBIDDEN', { userDataPath: 'D:/artifacts/pr17-e2e/other' }],
  ['LOCAL_SUPABASE_REQUIRED', { supabaseUrl: 'http://127.0.0.1:55421/' }],
  ['LOCAL_SUPABASE_REQUIRED', { supabaseUrl: 'http://localhost:55421' }],
  ['LOCAL_SUPABASE_REQUIRED', { anonKey: '' }],
])('answers %s to a review with %j', (code, change) => {
  // The mark of a review stays on a refusal, because decideVerification ends the process by it.
  expect(evaluateReleaseE2eLaunch({ ...review, ...change })).toEqual({
    active: true,
    ok: false,
    code,
    ownerReview: true,
  });
});
