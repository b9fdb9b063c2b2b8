import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../../rules/sampleCommunity.ts';
import { emptyEventDraft } from './eventDraft.ts';
import { LocationStep } from './PlaceSteps.tsx';

test('people can meet in a voice room of the community that they plan for', () => {
  const channels = [sampleChannel('welcome'), sampleChannel('table', { type: 'voice' })];
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels }];
  const onChange = vi.fn();
  const { shell } = renderInShell(
    <LocationStep draft={{ ...emptyEventDraft(), communityId: 'sky' }} onChange={onChange} />,
    [],
    'linus',
  );
  act(() =>
    shell.use(communityStore).addCommunity(sampleCommunity({ categories, currentUserMembershipUserId: 'linus' })),
  );
  fireEvent.click(screen.getByRole('radio', { name: 'Voice room' }));
  expect(onChange).toHaveBeenCalledExactlyOnceWith({ locationType: 'voice_room', roomId: 'table' });
});
