/*
 * Tests the two checks that a file passes before it is attached: the first table covers declared
 * type, name and size, the second the first bytes. The limits are fixed at 1024 bytes and three
 * types, so the remote configuration plays no part.
 */
import { expect, test } from 'vitest';
import { createFileService } from './fileService.ts';

const types = ['image/png', 'image/jpeg', 'video/mp4'];
const files = createFileService(() => ({ maxUploadBytes: 1024, allowedMimeTypes: types }));

const png = '\x89PNG\r\n\x1a\n';
/**
 * Turns each character into one byte. Given as text, `\x89` would be encoded as UTF-8 and take two
 * bytes, which breaks the signature.
 */
const make = (name: string, type: string, content: string) =>
  new File([Uint8Array.from(content, letter => letter.charCodeAt(0))], name, { type });

// Each refused row breaks one rule only; 0 and 1025 bytes lie just outside the allowed range.
test.each([
  ['Photo.JPG', 'image/jpeg', 10, undefined],
  ['cat.gif', 'image/gif', 10, { code: 'UNSUPPORTED_MIME_TYPE', formats: ['PNG', 'JPEG', 'MP4'] }],
  ['cat.exe', 'image/png', 10, { code: 'UNSUPPORTED_EXTENSION', formats: expect.arrayContaining(['.png', '.mp4']) }],
  ['cat.png', 'image/png', 0, { code: 'FILE_EMPTY' }],
  ['cat.png', 'image/png', 1025, { code: 'FILE_TOO_LARGE', maximumBytes: 1024 }],
])('%s of the type %s with %s bytes', (name, type, size, refusal) => {
  expect(files.validate(make(name, type, 'x'.repeat(size)))).toMatchObject(refusal ?? { ok: true });
});

test.each([
  ['a picture', 'image/png', png, true],
  ['a picture under another format’s name', 'image/jpeg', png, true],
  ['a program', 'image/png', 'MZ\x90', false],
  ['a film as a picture', 'image/png', '\0\0\0\x18ftypmp42', false],
  ['a film', 'video/mp4', '\0\0\0\x18ftypmp42', true],
])('%s is looked into', async (_, type, content, ok) => {
  expect((await files.validateContent(make('file', type, content))).ok).toBe(ok);
});
