import { expect, test } from 'vitest';
import { createStagedFiles } from './stagedFiles.ts';

test('takes four files that can be sent, in their order', () => {
  const staged = createStagedFiles();
  const picture = (name: string) => new File(['x'], `${name}.png`, { type: 'image/png' });
  const notes = new File(['text'], 'notes.txt', { type: 'text/plain' });
  const refused = staged.add([picture('a'), notes, ...['b', 'c', 'd', 'e'].map(picture)]);
  expect(refused.map(({ file, code }) => [file.name, code])).toEqual([['notes.txt', 'UNSUPPORTED_MIME_TYPE']]);
  const names = () => staged.getSnapshot().map(({ name }) => name);
  expect(names()).toEqual(['a.png', 'b.png', 'c.png', 'd.png']);
  staged.remove(staged.getSnapshot()[1]!.id);
  staged.add([picture('f')]);
  expect(names()).toEqual(['a.png', 'c.png', 'd.png', 'f.png']);
});
