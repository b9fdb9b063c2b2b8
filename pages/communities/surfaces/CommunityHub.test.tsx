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

const show = (userId: string) => (
  <I18nProvider locale="en">
    <CommunityHub
      communities={[own, quiet, foreign]}
      userId={userId}
      status="ready"
      unreadById={{ sky: 9 }}
      talking={new Set(['deep'])}
      upcomingEvents={0}
      onOpen={onOpen}
      onDiscover={vi.fn()}
      onCreate={vi.fn()}
      onUseInvitation={vi.fn()}
      onReload={vi.fn()}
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

test('nobody sees what was suggested to somebody else', async () => {
  const view = render(show('ada'));
  await screen.findByText('reef');
  listed.mockReturnValue(new Promise(() => {}));
  view.rerender(show('grace'));
  expect(screen.queryByText('reef')).toBeNull();
});
