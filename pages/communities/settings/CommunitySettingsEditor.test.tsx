import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lookAgain } from '#core/loading/lookAgain.ts';
import { failure } from '#core/values/serviceResult.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { communityService } from '../community/communityService.ts';
import { communityRulesService } from '../guidelines/communityRulesService.ts';
import { defaultTextSettings } from '../records/communityTypeSettings.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { joinRequestService } from '../requests/joinRequestService.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunitySettingsEditor } from './CommunitySettingsEditor.tsx';

const onUnsaved = vi.fn();
const editor = (changes: Partial<WorkspaceCommunity>, userId = 'ada') => {
  const community = sampleCommunity(changes);
  const access = getCommunityAccess(userId, community);
  return (
    <I18nProvider locale="en">
      <CommunitySettingsEditor community={community} access={access} onUpdated={vi.fn()} onUnsaved={onUnsaved} />
    </I18nProvider>
  );
};
const stamp = '2026-01-01T00:00:00Z';
const rule = { id: 'r1', communityId: 'sky', title: 'Be kind', body: 'Always', required: true, position: 0 };
const loadRules = vi.spyOn(communityRulesService, 'loadPublishedRules');
beforeEach(() => {
  loadRules.mockResolvedValue({ ok: true, data: [{ ...rule, createdAt: stamp, updatedAt: stamp }] });
});
afterEach(() => void vi.clearAllMocks());

const field = (name: RegExp) => screen.getByLabelText<HTMLInputElement>(name);
const choice = (name: RegExp) => screen.getByRole<HTMLInputElement>('checkbox', { name });
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

test('what others save shows at once and takes nothing from who is writing', async () => {
  const { rerender } = render(editor({ description: 'Stars' }));
  await screen.findByDisplayValue('Be kind');
  fireEvent.change(field(/^Description/), { target: { value: 'Stars and soup' } });
  expect(onUnsaved).toHaveBeenLastCalledWith(true);
  rerender(editor({ description: 'Moons', name: 'Darker Sky' }));
  expect([field(/^Community name/).value, field(/^Description/).value]).toEqual(['Darker Sky', 'Stars and soup']);
  fireEvent.click(choice(/^Allow reactions/));
  rerender(editor({ typeSettings: { ...defaultTextSettings, attachmentsEnabled: false } }));
  expect([choice(/^Allow reactions/).checked, choice(/^Allow attachments/).checked]).toEqual([false, false]);
});

test('who has tried another kind and gone back leaves what others choose then', async () => {
  const { rerender } = render(editor({}));
  await screen.findByDisplayValue('Be kind');
  for (const kind of [/^Secret/, /^Public/]) fireEvent.click(screen.getByRole('radio', { name: kind }));
  rerender(editor({ visibility: 'secret', publicReadEnabled: false }));
  expect(screen.getByRole('radio', { name: /^Secret/ }).ariaChecked).toBe('true');
});

test('a secret community is neither listed nor read by visitors, and links shared before are said to rest', async () => {
  render(editor({ discoveryListed: true }));
  await screen.findByDisplayValue('Be kind');
  const standing = () => [/^Show in Discover/, /^Let visitors read along/].map(name => choice(name).checked);
  expect(standing()).toEqual([true, true]);
  expect(screen.queryByRole('radio', { name: /^Private/ })).toBeNull();
  const links = /links you’ve already shared/;
  expect(screen.queryByText(links)).toBeNull();
  fireEvent.click(screen.getByRole('radio', { name: /^Secret/ }));
  screen.getByText(links);
  expect(standing()).toEqual([false, false]);
  fireEvent.click(screen.getByRole('radio', { name: /^Public/ }));
  expect(standing()).toEqual([true, true]);
});

test.each([true, false])(
  'who leaves Discover again has visitors reading along as before: %s',
  async publicReadEnabled => {
    render(editor({ publicReadEnabled }));
    await screen.findByDisplayValue('Be kind');
    const isRead = () => choice(/^Let visitors read along/).checked;
    fireEvent.click(choice(/^Show in Discover/));
    expect(isRead()).toBe(true);
    screen.getByText('People can find this community in Discover and read along before they join.');
    fireEvent.click(choice(/^Show in Discover/));
    expect(isRead()).toBe(publicReadEnabled);
  },
);

test('a community that was listed keeps its readers when it leaves Discover', async () => {
  render(editor({ discoveryListed: true }));
  await screen.findByDisplayValue('Be kind');
  fireEvent.click(choice(/^Show in Discover/));
  expect(choice(/^Let visitors read along/).checked).toBe(true);
});

test('how people join holds outside Discover too, and can’t be chosen for a secret community', async () => {
  render(editor({ discoveryJoinPolicy: 'request' }));
  await screen.findByDisplayValue('Be kind');
  const joining = () => screen.getByRole<HTMLButtonElement>('combobox', { name: /^How people join/ });
  expect([joining().textContent, joining().disabled]).toEqual(['They ask, and you decide', false]);
  fireEvent.click(screen.getByRole('radio', { name: /^Secret/ }));
  expect(joining().disabled).toBe(true);
});

test.each([
  ['open', 0],
  ['request', 1],
] as const)(
  'where nobody can answer requests, a community that people join by "%s" has %i ways to choose from',
  async (discoveryJoinPolicy, fields) => {
    vi.spyOn(joinRequestService, 'check').mockResolvedValueOnce(failure('NOT_OFFERED'));
    render(editor({ discoveryJoinPolicy }));
    await screen.findByDisplayValue('Be kind');
    expect(screen.queryAllByRole('combobox', { name: /^How people join/ })).toHaveLength(fields);
    expect(screen.queryAllByText(/^Requests can’t be answered here/)).toHaveLength(fields);
  },
);

test('there are one to ten rules', async () => {
  render(editor({}));
  await screen.findByDisplayValue('Be kind');
  expect(button('Remove rule').disabled).toBe(true);
  for (let count = 1; count < 10; count++) fireEvent.click(button('Add rule'));
  expect(screen.getAllByLabelText('Rule title')).toHaveLength(10);
  expect(button('Add rule').disabled).toBe(true);
});

test('a first rule that was begun by mistake can be taken back', async () => {
  loadRules.mockResolvedValueOnce({ ok: true, data: [] });
  render(editor({}));
  fireEvent.click(await screen.findByRole('button', { name: 'Add rule' }));
  expect(button('Save changes').disabled).toBe(true);
  fireEvent.click(button('Remove rule'));
  expect(button('Save changes').disabled).toBe(false);
});

test('a rule without its text can’t be saved, as nobody could join then', async () => {
  render(editor({}));
  await screen.findByDisplayValue('Be kind');
  fireEvent.change(screen.getByLabelText('Rule text'), { target: { value: ' ' } });
  screen.getByText('Each rule needs a title and a text.');
  expect(button('Save changes').disabled).toBe(true);
});

test('rules can’t be saved with a version that nobody could accept', async () => {
  render(editor({ rulesEnabled: true }));
  const version = await screen.findByLabelText('Rules version');
  for (const [value, isRefused] of [
    ['', true],
    ['2 b', true],
    ['2.b', false],
  ] as const) {
    fireEvent.change(version, { target: { value } });
    expect(button('Save changes').disabled).toBe(isRefused);
  }
});

test('rules that could not be read can be asked for again', async () => {
  loadRules.mockResolvedValueOnce(failure('RULES_LOAD_FAILED'));
  render(editor({}));
  fireEvent.click(await screen.findByRole('button', { name: 'Retry' }));
  await screen.findByDisplayValue('Be kind');
});

test('rules that somebody else adds stay, also when they are read before one’s own are saved', async () => {
  const save = vi.spyOn(communityService, 'updateCommunitySettings').mockResolvedValue(failure('NETWORK'));
  const published = ['Be kind', 'Be brief'].map(title => ({ ...rule, id: `new ${title}`, title }));
  render(editor({}));
  fireEvent.change(await screen.findByDisplayValue('Always'), { target: { value: 'Every day' } });
  loadRules.mockResolvedValue({
    ok: true,
    data: published.map(one => ({ ...one, createdAt: stamp, updatedAt: stamp })),
  });
  await act(async () => lookAgain.tell());
  fireEvent.click(button('Save changes'));
  await waitFor(() => expect(save).toHaveBeenCalled());
  expect(save.mock.lastCall?.[0].rules?.(published).map(({ title, body }) => `${title}: ${body}`)).toEqual([
    'Be kind: Every day',
    'Be brief: Always',
  ]);
});

test('people without the right to it can only look', async () => {
  render(editor({}, 'grace'));
  await screen.findByText('You can look, but not change these settings.');
  expect([field(/^Community name/).disabled, button('Save changes').disabled]).toEqual([true, true]);
});
