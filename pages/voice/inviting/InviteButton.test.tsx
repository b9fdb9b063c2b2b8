import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { inviteDialog } from '#communities/menus/menuServices.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice } from '../session/voiceSnapshot.ts';
import { InviteButton } from './InviteButton.tsx';

test('whoever is alone in their community invites people into it, instead of ringing nobody', () => {
  const community = sampleCommunity({ members: [sampleMember('ada', 'owner')] });
  const roomContext = { communityId: community.id, channelId: 'hall' };
  const load = async () => () => null;
  const provides = [
    standIn(communityStore, { ...createStore([community]), find: () => community }),
    standIn(voiceSession, createStore({ ...idleVoice, status: 'connected', roomContext })),
    provide(inviteDialog, load),
  ];
  const { shell } = renderInShell(<InviteButton channelId="hall" />, [{ name: 'own', provides }], 'ada');
  fireEvent.click(screen.getByRole('button', { name: 'Invite' }));
  expect(shell.dialogs.getSnapshot()).toMatchObject([{ load, props: { community } }]);
});
