/*
 * Tests as tables which reason an error is given and which language the failure screen speaks.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { classifyStartupError } from './classifyStartupError.ts';
import { getStartupLanguage } from './startupTexts.ts';

afterEach(() => vi.unstubAllGlobals());

// The third row matches by the error's name, not its message. The fourth fits two groups,
// 'network' and 'schema', and pins that the earlier group wins.
test.each([
  [new TypeError('Failed to fetch'), 'timeout'],
  [new Error('The schema contract differs'), 'version'],
  [new DOMException('full', 'QuotaExceededError'), 'local'],
  [new Error('The network has no such schema'), 'timeout'],
  [new Error('DESKTOP_STARTUP_FAILED'), 'unknown'],
  [undefined, 'unknown'],
])('finds the reason of %s', (error, reason) => expect(classifyStartupError(error)).toBe(reason));

// A stored but unsupported language leads to English, even with a German browser. The browser
// decides only where no choice can be read.
test.each([
  ['{"appearanceSettings":{"language":"de"}}', 'pt-BR', 'de'],
  ['{"appearanceSettings":{"language":"ja"}}', 'de', 'en'],
  ['{"appearanceSettings":{}}', 'pt-BR', 'pt'],
  ['{"appear', 'ja', 'en'],
])('with the settings %s and a browser in %s it speaks %s', (settings, browser, language) => {
  stubLocalStorage().items.set('zuvan-settings', settings);
  vi.stubGlobal('navigator', { language: browser });
  expect(getStartupLanguage()).toBe(language);
});
