/*
 * Checks what the registry suggests for a typed text, what it sends, and which external metadata
 * it takes or refuses. Every case makes its own registry, so registrations don't carry over.
 */
import { expect, test } from 'vitest';
import { createSlashCommandRegistry, type ExternalSlashCommandMetadata } from './slashCommandRegistry.ts';

const all = { invite: true, topic: true, poll: true };

// Without permissions the three commands that need one are missing. Case doesn't matter, while a
// blank before or after the command ends the suggestions.
test.each([
  ['/', all, 'help invite me shrug tableflip topic poll'],
  ['/', undefined, 'help me shrug tableflip'],
  ['/T', all, 'tableflip topic'],
  ['/p', undefined, ''],
  ['/p', { ...all, invite: false, topic: false }, 'poll'],
  ['/me waves', all, ''],
  [' /me', all, ''],
])('"%s" suggests with %o: %s', (text, permissions, names) => {
  const suggestions = createSlashCommandRegistry().getSuggestions(text, permissions);
  expect(suggestions.map(({ name }) => name).join(' ')).toBe(names);
});

// Blanks around the action are dropped and its line breaks kept. "/me" without words and "/mexyz"
// are no actions, and " hello " keeps its blanks.
test.each([
  ['/me   hello  ', '*hello*'],
  ['/me\nfirst\nsecond', '*first\nsecond*'],
  ['/me', '/me'],
  ['/mexyz', '/mexyz'],
  [' hello ', ' hello '],
])('%j is sent as %j', (text, sent) => expect(createSlashCommandRegistry().transformBeforeSend(text)).toBe(sent));

const metadata: ExternalSlashCommandMetadata = {
  source: 'bot',
  providerId: 'owl',
  name: 'build',
  description: ' Build it ',
};

// Three registrations leave two entries, and "build" stays first because a Map keeps the place of
// a key that is set again. The 8 is the length of "Build it" without its outer blanks, and 160 is
// the longest description that passes.
test('a later registration takes the place of the earlier one', () => {
  const registry = createSlashCommandRegistry();
  registry.registerExternalMetadata(metadata, true);
  registry.registerExternalMetadata({ ...metadata, name: 'test' }, true);
  registry.registerExternalMetadata({ ...metadata, description: 'a'.repeat(160) }, true);
  expect(registry.listExternalMetadata().map(({ name, description }) => [name, description.length])).toEqual([
    ['build', 160],
    ['test', 8],
  ]);
  // Being listed doesn't make an external command a suggestion.
  expect(registry.getSuggestions('/build')).toEqual([]);
});

// Each case spoils one thing about an entry that would otherwise pass, so the message shows which
// check has refused it.
test.each([
  [{}, false, 'Permission denied for slash command registration.'],
  [{ run: 'rm' }, true, 'External slash commands accept metadata only.'],
  [{ source: 'builtin' }, true, 'Unsupported slash command source.'],
  [{ providerId: 'o w l' }, true, 'Invalid slash command provider.'],
  [{ name: 'Build' }, true, 'Invalid slash command name.'],
  [{ description: 'a'.repeat(161) }, true, 'Invalid slash command description.'],
  [{ description: '  ' }, true, 'Invalid slash command description.'],
])('%o is refused', (changes, mayRegister, message) => {
  const registry = createSlashCommandRegistry();
  // The cast lets in values that the type forbids, as a bot might send them.
  const entry = { ...metadata, ...changes } as ExternalSlashCommandMetadata;
  expect(() => registry.registerExternalMetadata(entry, mayRegister)).toThrow(message);
  // A refused entry leaves nothing behind.
  expect(registry.listExternalMetadata()).toEqual([]);
});
