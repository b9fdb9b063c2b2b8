import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunityHub } from './CommunityHub.tsx';

const own = sampleCommunity();
const quiet = sampleCommunity({ id: 'deep', name: 'Deep Sea', ownerId: 'grace', description: 'Whales' });
const foreign = sampleCommunity({ id: 'else', name: 'Elsewhere', ownerId: 'zoe', members: [] });
const offer = (id: string, isMember = false) => ({ ...own, id, name: id, description: '', memberCount: 7, isMember });
const onOpen = vi.fn();

const show = (userId: string, changes: Partial<Parameters<typeof CommunityHub>[0]> = {}) => (
  <I18nProvider locale="en">
    <CommunityHub
      communities={[own, quiet, foreign]}
      userId={userId}
      status="ready"
      isActivityKnown
      unreadById={{ sky: 9 }}
      live={new Set()}
      talking={new Set(['deep'])}
      upcomingEvents={0}
      onOpen={onOpen}
      onDiscover={vi.fn()}
      onCreate={vi.fn()}
      onUseInvitation={vi.fn()}
      onReload={vi.fn()}
      {...changes}
    />
  </I18nProvider>
);
const cards = () => [...document.querySelectorAll('.community-surface-card-body strong')].map(name => name.textContent);
const listed = vi.spyOn(communityDiscoveryService, 'listPublicCommunities');

beforeEach(() => void listed.mockResolvedValue({ ok: true, data: [offer('reef'), offer('sky')] as never }));

test('a person finds their communities by name, by what is new and by what they look after', async () => {
  render(show('ada'));
  expect(cards()).toEqual(['Dark Sky', 'Deep Sea']);
  fireEvent.click(screen.getByRole('button', { name: 'Unread' }));
  expect(cards()).toEqual(['Dark Sky']);
  fireEvent.click(screen.getByRole('button', { name: 'All' }));
  fireEvent.change(screen.getByLabelText('Search your communities'), { target: { value: 'WHALE' } });
  expect(cards()).toEqual(['Deep Sea']);
  // People who talk count for more than nine messages.
  fireEvent.click(screen.getByRole('button', { name: /^Happening now/ }));
  expect(onOpen).toHaveBeenCalledWith('deep');
  await screen.findByText('reef');
  expect(screen.queryByText('sky')).toBeNull();
});

test('where somebody is live comes first, whatever is unread elsewhere, and can be found by that', () => {
  const later = render(show('ada', { live: new Set(['deep', 'else']), talking: new Set(['sky']) }));
  screen.getByText('Unread: 9 · Live: 1');
  fireEvent.click(screen.getByRole('button', { name: /^Happening now.*Deep Sea.*Live/ }));
  expect(onOpen).toHaveBeenCalledWith('deep');
  fireEvent.click(screen.getByRole('button', { name: 'Live' }));
  expect(cards()).toEqual(['Deep Sea']);
  // It has ended meanwhile.
  later.rerender(show('ada'));
  expect(cards()).toEqual([]);
  fireEvent.click(screen.getByRole('button', { name: 'All' }));
  expect(cards()).toEqual(['Dark Sky', 'Deep Sea']);
});

test('nobody sees what was suggested to somebody else', async () => {
  const view = render(show('ada'));
  await screen.findByText('reef');
  listed.mockReturnValue(new Promise(() => {}));
  view.rerender(show('grace'));
  expect(screen.queryByText('reef')).toBeNull();
});

test('what goes on stands above the communities from the beginning, and never pushes them away later', () => {
  const quietNow = { talking: new Set<string>(), unreadById: {} };
  const view = render(show('ada', { ...quietNow, isActivityKnown: false }));
  expect(cards()).toEqual([]);
  view.rerender(show('ada'));
  screen.getByRole('button', { name: /^Happening now/ });
  expect(cards()).toEqual(['Dark Sky', 'Deep Sea']);
  view.unmount();

  const later = render(show('ada', quietNow));
  later.rerender(show('ada'));
  expect(screen.queryByRole('button', { name: /^Happening now/ })).toBeNull();
});
