import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { PlanningPlaces } from './PlanningPlaces.tsx';
import { PlanningProvider } from './PlanningProvider.tsx';
import { PlanningTools } from './PlanningTools.tsx';
import { PlanningView } from './PlanningView.tsx';
import { changes } from './plan/changes.ts';
import { createPlanStore } from './plan/planStore.ts';

function Page({ locale = 'en' }: { locale?: UiLanguageCode }) {
  const [view, setView] = useState('operations');
  return (
    <I18nProvider locale={locale}>
      <PlanningProvider storageKey="plan" view={view} onGo={setView} isNarrow={false}>
        <PlanningTools />
        <PlanningPlaces />
        <PlanningView />
      </PlanningProvider>
      <ToastRegion />
    </I18nProvider>
  );
}
const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const write = (label: string, value: string) => fireEvent.change(screen.getByLabelText(label), { target: { value } });

beforeEach(() => localStorage.clear());

test('what somebody edits stays as they wrote it, and the rest is read in every language', async () => {
  const { unmount } = render(<Page />);
  await press('Settle who gets Live Now');
  await press('Edit plan record');
  write('Owner', 'Ada');
  await press('Save local plan');
  await screen.findByText('The local plan was saved. Nothing was published and no live action was taken.');
  await screen.findByText('Ada');
  unmount();

  render(<Page locale="tr" />);
  await press('Live Now yetkisinin koşullarını netleştir');
  expect(within(screen.getByRole('dialog')).getByText('Ada')).toBeTruthy();
});

test('a record that is edited in two windows keeps what was written in either', async () => {
  const other = createPlanStore('plan');
  render(<Page />);
  await press('Settle who gets Live Now');
  await press('Edit plan record');
  write('Owner', 'Ada');
  const records = other.getSnapshot().records.map(one => (one.id === 'OPS-05' ? { ...one, notes: 'Ask Ben' } : one));
  other.save({ records }, changes.named('Settle who gets Live Now'));
  fireEvent(window, new StorageEvent('storage', { key: 'plan' }));
  await press('Save local plan');
  await press('Settle who gets Live Now');
  for (const text of ['Ada', 'Ask Ben']) await screen.findByText(text, { selector: 'dd' });
});

test('a plan that can’t be read stays until its file lies somewhere', async () => {
  let tell = (_: { address: string; end: 'completed' | 'cancelled' | 'interrupted' }) => {};
  const onEnded = (listener: typeof tell) => {
    tell = listener;
    return () => {};
  };
  vi.stubGlobal('zuvanDesktop', { downloads: { onEnded } });
  vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:plan');
  localStorage.setItem('plan', '{"version":2}');
  render(<Page />);
  const save = async (end: Parameters<typeof tell>[0]['end']) => {
    await press('Save plan file');
    await act(async () => tell({ address: 'blob:plan', end }));
  };
  for (const end of ['cancelled', 'interrupted'] as const) await save(end);
  await screen.findAllByText(/^The file wasn’t written/);
  await save('completed');
  expect(screen.queryByRole('button', { name: 'Save plan file' })).toBeNull();
});

test('a refused record says why and keeps what was written', async () => {
  render(<Page />);
  await press('New record');
  write('Title', 'Invite the first partners');
  await press('Save local plan');
  expect((await screen.findByRole('alert')).textContent).toBe('Say what comes next.');
  write('Next step', 'Write to them');
  await press('Save local plan');
  await press('Invite the first partners');
});

test('the search finds the nobody of a plan in capitals, and shows six at most', async () => {
  render(<Page />);
  write('Search plans', 'ATANMADI');
  expect(screen.getAllByRole('button', { name: /OPS-|GRW-/ })).toHaveLength(6);
  write('Search plans', 'nothing like it');
  expect(await screen.findAllByText('No matching plan')).toHaveLength(2);
});

test('names that are not Turkish are found in Turkish as well', async () => {
  render(<Page locale="tr" />);
  await screen.findByLabelText('Planlarda ara');
  write('Planlarda ara', 'LIVE NOW');
  expect(await screen.findAllByRole('button', { name: /Live Now/ })).toHaveLength(2);
});

test('a budget goes alone, and the log tells it', async () => {
  render(<Page />);
  await press('Change log');
  await screen.findByText('No changes yet');
  expect(screen.queryByRole('button', { name: 'Save log' })).toBeNull();
  await press('Finance');
  for (const name of ['Spring', 'Summer', 'Autumn']) {
    await press('Add budget');
    write('Campaign or period', name);
    write('Amount in Turkish lira', '12,5');
    await press('Save local plan');
  }
  await press('Remove Summer');
  expect(screen.getAllByRole('button', { name: /^Remove/ }).map(({ ariaLabel }) => ariaLabel)).toEqual([
    'Remove Spring',
    'Remove Autumn',
  ]);
  await press('Change log');
  await screen.findByText('Local budget allocation removed');
  await screen.findByText('Local plan updated: Autumn');
  screen.getByRole('button', { name: 'Save log' });
});
