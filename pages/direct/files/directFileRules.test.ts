import { expect, test } from 'vitest';
import { directFileRules } from './directFileRules.ts';

const megabyte = 1024 ** 2;
const film = '\0\0\0\x14ftypqt  \0\0\0\0';

function fileOf(name: string, type: string, beginning: string, size = 100): File {
  const bytes = Uint8Array.from(beginning, letter => letter.charCodeAt(0));
  return new File([bytes, new Uint8Array(size - bytes.length)], name, { type });
}

test.each([
  ['a film from a telephone', fileOf('IMG_1.MOV', 'video/quicktime', film, 25 * megabyte), undefined],
  ['a longer one', fileOf('IMG_1.MOV', 'video/quicktime', film, 25 * megabyte + 1), 'FILE_TOO_LARGE'],
  ['a recording', fileOf('voice.webm', 'audio/webm;codecs=opus', '\x1aE\xdf\xa3'), undefined],
  ['a song', fileOf('song.mp3', 'audio/mpeg', '\xff\xfb'), undefined],
  ['sound of an unknown format', fileOf('song.wav', 'audio/wav', 'RIFF'), 'UNSUPPORTED_MIME_TYPE'],
  ['sound under another name', fileOf('song.wav', 'audio/mpeg', 'ID3'), 'UNSUPPORTED_EXTENSION'],
  ['what is no song', fileOf('song.mp3', 'audio/mpeg', '\xff\x1b'), 'other contents'],
  ['what is no film', fileOf('film.mov', 'video/quicktime', 'moov'), 'other contents'],
])('%s', async (_, file, refusal) => {
  const verdict = directFileRules.validate(file);
  const content = await directFileRules.validateContent(file);
  expect(verdict.ok ? (content.ok ? undefined : 'other contents') : verdict.code).toBe(refusal);
});
