import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { MessageCard } from './MessageCard.tsx';

const news = {
  person: { userId: 'ben', displayName: 'Ben' },
  messages: [{ id: 'm1', text: 'Lake?', createdAt: '2026-07-01' }],
};
const place = { directConversationId: 'quay' };

test('an answer that somebody has begun on a card waits in the conversation until it is sent', async () => {
  const onReply = vi.fn(async () => false);
  const handlers = { onHold: vi.fn(), onOpen: vi.fn(), onClose: vi.fn(), onReply };
  const { shell } = renderInShell(<MessageCard conversationId="quay" news={news} {...handlers} />);
  const draft = () => shell.use(messageDraftService).getDraft(place)?.text;
  const field = await screen.findByRole('textbox');
  fireEvent.change(field, { target: { value: 'Yes, but' } });
  expect(draft()).toBe('Yes, but');
  fireEvent.submit(field);
  expect(draft()).toBeUndefined();
  await waitFor(() => expect(draft()).toBe('Yes, but'));
  onReply.mockResolvedValue(true);
  fireEvent.submit(field);
  await waitFor(() => expect(field).toHaveProperty('value', ''));
  expect(draft()).toBeUndefined();
});
