import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { WritingPane } from './WritingPane.tsx';

test('in a closed channel everybody who reads there can be called, also who has written nothing yet', async () => {
  const community = sampleCommunity();
  const seenBy = { 'sky-member-role': false, 'sky-moderator-role': true };
  renderInShell(
    <WritingPane
      community={community}
      channel={sampleChannel('stars', { seenBy })}
      access={getCommunityAccess('ada', community)}
      meeting={undefined}
      replyToMessage={undefined}
      onReplyTo={vi.fn()}
      onEditLast={vi.fn()}
      onTypingStart={vi.fn()}
      onTypingStop={vi.fn()}
    />,
    [],
    'ada',
  );
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '@' } });
  await screen.findByRole('option', { name: /@grace/ });
  expect(screen.queryByRole('option', { name: /@linus/ })).toBeNull();
});
