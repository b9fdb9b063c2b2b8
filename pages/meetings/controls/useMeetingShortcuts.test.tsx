import { fireEvent, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { quickLock } from '#shell/gates/quickLock.ts';
import { followWindowKeys } from '#shell/keyboard/windowKeys.ts';
import { createShell } from '#shell/start/createShell.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useMeetingShortcuts } from './useMeetingShortcuts.ts';

function Dock({ onMute }: { onMute: () => void }) {
  const announcement = useMeetingShortcuts();
  return (
    <>
      <button type="button" data-meeting-shortcut-action="microphone" onClick={onMute}>
        {announcement}
      </button>
      <button type="button" data-meeting-shortcut-action="leave" />
      <input />
      <button type="button" role="combobox" aria-expanded={false} />
    </>
  );
}

test('M mutes whatever letters the keyboard writes, but not while somebody writes or chooses', () => {
  const onMute = vi.fn();
  renderInShell(<Dock onMute={onMute} />);
  const press = (key: string) => fireEvent.keyDown(document.body, { key, code: 'KeyM' });
  press('m');
  press('ь');
  expect(onMute).toHaveBeenCalledTimes(2);
  for (const role of ['textbox', 'combobox']) fireEvent.keyDown(screen.getByRole(role), { key: 'ь', code: 'KeyM' });
  expect(onMute).toHaveBeenCalledTimes(2);
  const chosen = screen.getByRole('combobox');
  chosen.toggleAttribute('data-leaves-letters', true);
  fireEvent.keyDown(chosen, { key: 'm', code: 'KeyM' });
  expect(onMute).toHaveBeenCalledTimes(3);
});

test('what somebody writes in the chat lets nobody hear them, though what they have pressed there is gone', () => {
  const onMute = vi.fn();
  renderInShell(
    <>
      <Dock onMute={onMute} />
      <div data-talk tabIndex={-1}>
        <button type="button">Cancel reply</button>
        <textarea aria-label="Message" />
      </div>
    </>,
  );
  const field = screen.getByRole('textbox', { name: 'Message' });
  const press = (key: string) => fireEvent.keyDown(document.activeElement!, { key });
  const cancel = screen.getByRole('button', { name: 'Cancel reply' });
  fireEvent.pointerDown(cancel);
  cancel.remove();
  press('m');
  expect([onMute.mock.calls.length, document.activeElement]).toEqual([0, field]);
  fireEvent.pointerDown(document.body);
  field.blur();
  press('m');
  expect(onMute).toHaveBeenCalledOnce();
  press('c');
  expect(document.activeElement).toBe(field);
});

test('M mutes as soon as a chat is there in which one only reads, and not while it is on its way', () => {
  const onMute = vi.fn();
  const { container } = renderInShell(
    <>
      <Dock onMute={onMute} />
      <div className="meetings-side">
        Only hosts write here.
        <Skeleton />
      </div>
    </>,
  );
  const press = (key: string) => fireEvent.keyDown(document.body, { key });
  press('c');
  press('m');
  expect(onMute).not.toHaveBeenCalled();
  container.querySelector('.ui-placeholder')!.remove();
  press('m');
  expect(onMute).toHaveBeenCalledOnce();
});

test('the keys that lock the application lead to "Leave" in a meeting', () => {
  const lock = vi.fn();
  const features = [{ name: 'gates', provides: [standIn(quickLock, { lock })] }];
  onTestFinished(followWindowKeys(createShell({ features, userId: 'ada', report: vi.fn() })));
  const keys = { key: 'L', code: 'KeyL', ctrlKey: true, shiftKey: true };
  const { unmount } = renderInShell(<Dock onMute={() => {}} />);
  fireEvent.keyDown(document.body, keys);
  expect(document.activeElement?.getAttribute('data-meeting-shortcut-action')).toBe('leave');
  expect(lock).not.toHaveBeenCalled();
  unmount();
  fireEvent.keyDown(document.body, keys);
  expect(lock).toHaveBeenCalledOnce();
});
