/*
 * Checks the translation service without any interface, against a local backend and a settings
 * store of its own, and then the form checks on their own. Before each test a message is sent
 * whose translation the backend knows, and `request` asks for it. Several tests count the requests
 * that reached the backend, since some refusals must come without asking.
 */
import { beforeEach, expect, test } from 'vitest';
import type { SettingsDocument, TranslationSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { createStore, type Store } from '#core/state/store.ts';
import { known_translations } from '#local/backend/modules/chat/translation.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { isTranslationOf, isValidRequest } from './asking/translationForms.ts';
import { createContentTranslationService, type TranslationRequest } from './contentTranslationService.ts';

const world = openSmallWorld({ each: true });
let settings: Store<SettingsDocument>;
let request: TranslationRequest;
let expectedRevision: string;
const asked = () => world.countRequests('functions/v1/ai-translate');

/**
 * Changes just the given translation settings and keeps the rest of the document.
 */
const choose = (changes: Partial<TranslationSettings>) =>
  settings.update(document => ({ ...document, translationSettings: { ...document.translationSettings, ...changes } }));

beforeEach(async () => {
  // A separate store, so that the choices made here don't reach the shared settings service.
  settings = createStore(settingsService.getDefaultSettings());
  choose({ enabled: true });
  world.db(known_translations).insert({ body: 'Merhaba', language: 'en', from_language: 'tr', translated: 'Hello' });
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const { data } = await world.ada.rpc('send_text_message_idempotent', { ...place, message_body: 'Merhaba' });
  request = { scope: 'communities', sourceId: data[0].id, targetLanguage: 'en' };
  // The message was never edited, so the time of its creation is its revision.
  expectedRevision = data[0].created_at;
});

const open = () => createContentTranslationService({ getClient: () => world.ben, settings });

test('translates what the reader wants translated, in the version that they see', async () => {
  const service = open();
  const translated = { text: 'Hello', sourceLanguage: 'tr', unchanged: false };
  expect(await service.translate({ ...request, expectedRevision })).toMatchObject({ ok: true, data: translated });
  // A valid time, but not that of the message. The backend still answers, and the service refuses
  // after comparing the two.
  const newer = { ...request, expectedRevision: '2040-01-01T00:00:00+02:00' };
  expect(await service.translate(newer)).toEqual({ ok: false, code: 'TRANSLATION_SOURCE_CHANGED' });
  expect(await service.translate({ ...request, sourceId: 'local-1' })).toMatchObject({
    code: 'TRANSLATION_INVALID_INPUT',
  });
  const before = asked();
  choose({ communities: false });
  expect(await service.translate(request)).toEqual({ ok: false, code: 'TRANSLATION_DISABLED' });
  // With the scope switched off, the refusal comes before any request is sent.
  expect(asked()).toBe(before);
});

test('a service that is not there is left alone, unless somebody insists', async () => {
  const service = open();
  const mend = world.trouble.refuse('functions/v1/ai-translate', 503);
  expect(await service.translate(request)).toEqual({ ok: false, code: 'TRANSLATION_UNAVAILABLE' });
  mend();
  const before = asked();
  // The backend works again, but the minute that began with the 503 isn't over, so the service
  // refuses by itself.
  expect(await service.translate(request)).toEqual({ ok: false, code: 'TRANSLATION_UNAVAILABLE' });
  expect(asked()).toBe(before);
  expect(await service.translate(request, undefined, true)).toMatchObject({ ok: true });
  world.trouble.refuse('functions/v1/ai-translate', 429, { code: 'TRANSLATION_LIMIT_REACHED' });
  // A success doesn't end the minute, so this question has to insist too. Unlike a 503, a 429
  // passes on the code from the reply.
  expect(await service.translate(request, undefined, true)).toMatchObject({ code: 'TRANSLATION_LIMIT_REACHED' });
});

test('an answer for another sign-in or for other wishes is dropped', async () => {
  const service = open();
  let calls = 0;
  // Needed for more than counting: the service watches settings and sign-in only while somebody is
  // subscribed.
  const stop = service.subscribe(() => {
    calls += 1;
  });
  const changed = service.translate(request);
  // The question is still running here, so it is aborted by the change and not answered for the
  // old wishes.
  choose({ targetLanguage: 'de' });
  expect(await changed).toEqual({ ok: false, code: 'TRANSLATION_SESSION_CHANGED' });
  const renewed = service.translate(request);
  await world.ben.auth.refreshSession();
  expect(await renewed).toEqual({ ok: false, code: 'TRANSLATION_SESSION_CHANGED' });
  // The asker's own signal ends one question and leaves the version alone. So two changes remain
  // to be counted below: the target language and the refreshed session.
  const cancelled = new AbortController();
  const given = service.translate(request, cancelled.signal);
  cancelled.abort();
  expect(await given).toEqual({ ok: false, code: 'TRANSLATION_CANCELLED' });
  expect([calls, service.getVersion()]).toEqual([2, 2]);
  stop();
  choose({ targetLanguage: 'fr' });
  // Leaving as the last subscriber raised the version from 2 to 3. The change to 'fr' adds
  // nothing, as nobody follows the settings any more.
  expect(service.getVersion()).toBe(3);
});

const id = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
const question: TranslationRequest = { scope: 'feed', sourceId: id, targetLanguage: 'en' };
const answer = {
  sourceId: id,
  targetLanguage: 'en',
  revision: '2030-01-01T00:00:00Z',
  sourceLanguage: 'tr',
  text: 'Hello',
  unchanged: false,
};

// 'ü' takes two bytes in UTF-8: 20,000 of them make exactly the 40,000 allowed, one more makes
// 40,002. The time without a zone fails although Date.parse could read it.
test.each([
  [{}, true],
  [{ sourceId: small.general }, false],
  [{ targetLanguage: 'de' }, false],
  [{ revision: '2030-01-01T00:00:00' }, false],
  [{ text: 'ü'.repeat(20_000) }, true],
  [{ text: 'ü'.repeat(20_001) }, false],
  [{ unchanged: null }, false],
])('an answer with %o counts: %s', (changes, counts) => {
  expect(isTranslationOf(question, { ...answer, ...changes })).toBe(counts);
});

// The last case turns the third group from '4f60' into '7f60', a UUID version that the pattern
// doesn't accept.
test.each([
  [{ expectedRevision: '2030-01-01T00:00:00+02:00' }, true],
  [{ expectedRevision: '2030-01-01' }, false],
  [{ sourceId: id.replace('-4f', '-7f') }, false],
])('a question with %o counts: %s', (changes, counts) => {
  expect(isValidRequest({ ...question, ...changes })).toBe(counts);
});
