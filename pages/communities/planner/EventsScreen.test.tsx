import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { community_members } from '#local/backend/modules/communities/communities.ts';
import { community_events } from '#local/backend/modules/communities/events.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { EventsScreen } from './EventsScreen.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test.each([true, false])(
  'whoever is no longer in a community doesn’t stay before what it plans, told of it: %s',
  async isTold => {
    const { id: eventId } = world.db(community_events).insert({
      title: 'Kites',
      community_id: small.community,
      created_by: smallPeople.ada.id,
      starts_at: new Date(Date.now() + 86_400_000).toISOString(),
    });
    const { shell } = renderInShell(<EventsScreen view="events" eventId={eventId} />);
    const communities = shell.use(communityStore);
    const member = { id: small.community, currentUserMembershipUserId: smallPeople.ben.id };
    act(() => communities.addCommunity(sampleCommunity(member)));
    await screen.findByRole('heading', { name: 'Kites' });
    const [membership] = world.db(community_members).delete({ user_id: smallPeople.ben.id });
    if (isTold) act(() => communities.removeCommunity(small.community));
    else fireEvent(document, new Event('visibilitychange'));
    await screen.findByText("This event isn't available");
    expect(screen.queryByRole('heading', { name: 'Kites' })).toBeNull();
    world.db(community_members).insert(membership!);
  },
);
