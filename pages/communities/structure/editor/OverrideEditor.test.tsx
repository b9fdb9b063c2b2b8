import { act, fireEvent, render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { communityStructureService } from '../../channels/communityStructureService.ts';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { firstOverrideChoice, OverrideEditor } from './OverrideEditor.tsx';

test('whoever leaves before a channel is closed hears that it wasn’t', async () => {
  const { roles } = sampleCommunity();
  const answer = Promise.withResolvers<ServiceFailure>();
  vi.spyOn(communityStructureService, 'listChannelOverrides').mockResolvedValue({ ok: true, data: [] });
  vi.spyOn(communityStructureService, 'setChannelOverride').mockReturnValue(answer.promise);
  const { unmount } = renderInShell(
    <OverrideEditor
      communityId="town"
      channelId="board"
      roles={roles}
      choice={{ ...firstOverrideChoice(roles), effect: 'deny' }}
      isBusy={false}
      run={change => void change()}
      onChoose={vi.fn()}
      onClose={vi.fn()}
    />,
  );
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Save setting' })));
  unmount();
  render(<ToastRegion />);
  answer.resolve(failure('NETWORK'));
  await screen.findByText(/connection/);
});
