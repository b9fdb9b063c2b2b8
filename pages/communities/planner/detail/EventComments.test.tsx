import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { EventComments } from './EventComments.tsx';

test('whoever writes on while a comment is being stored keeps what is new', async () => {
  const comment = { id: 'first', authorId: 'ada', content: 'I come', createdAt: '2030-05-01T16:00:00.000Z' };
  const storing = Promise.withResolvers<Awaited<ReturnType<typeof eventService.addComment>>>();
  vi.spyOn(eventService, 'listComments').mockResolvedValue({ ok: true, data: [] });
  vi.spyOn(eventService, 'addComment').mockReturnValue(storing.promise);
  renderInShell(<EventComments event={{ id: 'kites', chatEnabled: true } as CommunityEvent} news={0} />);
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: 'I come' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  fireEvent.change(field, { target: { value: 'I come, with cake' } });
  await act(async () => storing.resolve({ ok: true, data: comment }));
  expect(field).toHaveProperty('value', ', with cake');
  vi.restoreAllMocks();
});

test('a comment that isn’t sent yet is there for whoever comes back to its event', () => {
  vi.spyOn(eventService, 'listComments').mockResolvedValue({ ok: true, data: [] });
  const open = (id: string) => {
    cleanup();
    renderInShell(<EventComments event={{ id, chatEnabled: true } as CommunityEvent} news={0} />);
    return screen.getByRole<HTMLTextAreaElement>('textbox');
  };
  fireEvent.change(open('kites'), { target: { value: 'I bring cake' } });
  expect(['boats', 'kites'].map(id => open(id).value)).toEqual(['', 'I bring cake']);
  vi.restoreAllMocks();
});

test('a comment of which nothing would be left isn’t sent', () => {
  vi.spyOn(eventService, 'listComments').mockResolvedValue({ ok: true, data: [] });
  const addComment = vi.spyOn(eventService, 'addComment');
  renderInShell(<EventComments event={{ id: 'kites', chatEnabled: true } as CommunityEvent} news={0} />);
  const field = screen.getByRole('textbox');
  fireEvent.change(field, { target: { value: '<b> </b>' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(addComment).not.toHaveBeenCalled();
  vi.restoreAllMocks();
});
