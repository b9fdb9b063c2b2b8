import { expect, test, vi } from 'vitest';
import { textMenu } from './textMenu.ts';

const nothing = { isEditable: false, selectionText: '', dictionarySuggestions: [] };
const editFlags = { canCut: false, canCopy: false, canPaste: true };

test.each([
  ['a field', { ...nothing, isEditable: true }, ['Paste']],
  ['marked text', { ...nothing, selectionText: 'Hello', editFlags: { ...editFlags, canCopy: true } }, ['Copy']],
  ['anything else', nothing, []],
])('a right click on %s offers what can be done with it', (_, clicked, labels) => {
  const items = textMenu({ editFlags, ...clicked }, vi.fn());
  expect(items.filter(({ enabled }) => enabled).map(({ label }) => label)).toEqual(labels);
});

test('a misspelt word can be corrected', () => {
  const correct = vi.fn();
  const [first] = textMenu({ ...nothing, isEditable: true, dictionarySuggestions: ['harbour'], editFlags }, correct);
  expect(first?.label).toBe('harbour');
  first?.click?.({} as never, undefined, {} as never);
  expect(correct).toHaveBeenCalledWith('harbour');
});
