import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type CategoryAiSetup, categoryAiSetupService } from '../categoryAiSetupService.ts';
import type { CategoryDraft } from '../categoryRecords.ts';
import { CategoryAiSetupPanel } from './CategoryAiSetupPanel.tsx';
import { useDeclaration } from './useDeclaration.ts';

const organizationId = crypto.randomUUID();
const draft: CategoryDraft = { organizationId, version: '0', slots: [], categories: [] };

function Opener() {
  const declaration = useDeclaration();
  const [isOpen, setOpen] = useState(false);
  const given = { category: undefined, names: undefined, change: vi.fn(), draft, declaration };
  if (isOpen) return <CategoryAiSetupPanel {...given} onClose={() => setOpen(false)} />;
  return (
    <button type="button" onClick={() => setOpen(true)}>
      Open
    </button>
  );
}

test('whoever closes the questions or calls a request for categories back finds what they said of the business', async () => {
  let job: CategoryAiSetup['job'] = null;
  const answer = async () => {
    const data = { kind: 'category_ai_setup', organizationId, currentCategoryVersion: '0', job, result: null } as const;
    return { ok: true, data: { data, until: Number.MAX_SAFE_INTEGER } } as const;
  };
  const become = (state: NonNullable<typeof job>['state']) => () => {
    job = { jobId: organizationId, jobVersion: '1', state };
    return answer();
  };
  vi.spyOn(categoryAiSetupService, 'getSetup').mockImplementation(answer);
  vi.spyOn(categoryAiSetupService, 'requestSetup').mockImplementation(become('queued'));
  vi.spyOn(categoryAiSetupService, 'abandonSetup').mockImplementation(become('abandoned'));
  renderInShell(
    <>
      <Opener />
      <DialogLayer />
    </>,
  );
  const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
  const findFields = () => screen.findAllByRole<HTMLInputElement>('textbox');
  await press('Open');
  for (const field of await findFields()) fireEvent.change(field, { target: { value: 'Kettles' } });
  await press('Cancel');
  await press('Open');
  expect((await findFields()).map(({ value }) => value)).toEqual(Array(4).fill('Kettles'));
  const agree = () => fireEvent.click(screen.getByRole('checkbox'));
  const write = async (value: string) => fireEvent.change((await findFields())[0]!, { target: { value } });
  agree();
  await write('Pots');
  // Nobody has agreed to other words than those they have read.
  screen.getByRole('checkbox', { checked: false });
  await write('Kettles');
  agree();
  await press('Prepare category suggestions');
  await press('Cancel preparation');
  await press('Cancel request');
  await screen.findByText(/^The previous preparation was cancelled/);
  expect((await findFields()).map(({ value }) => value)).toEqual(Array(4).fill('Kettles'));
  screen.getByRole('checkbox', { checked: false });
});
