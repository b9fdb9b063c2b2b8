import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PersonsWindow } from './PersonsWindow.tsx';

const ada = { id: 'ada', userId: 'ada', displayName: 'Ada', username: 'ada', avatarSeed: 'ada', roleId: '' };
const boat = {
  id: 'boat',
  type: 'image',
  alt: 'The boat',
  url: 'https://files.corvela.example/boat.webp',
  mimeType: 'image/webp',
  scanStatus: 'clean',
};

function Talk() {
  const { overlays } = useShell();
  return (
    <>
      <button type="button" onClick={() => overlays.openPreview(boat)}>
        Picture
      </button>
      <button type="button" onClick={() => overlays.openProfile({ ...ada, status: 'online', statusText: '' })}>
        Ada
      </button>
    </>
  );
}

test('a picture opens large in the small window, and somebody’s profile in the main one', async () => {
  const openPlace = vi.fn(async () => {});
  const { unmount } = render(
    <I18nProvider locale="en">
      <PersonsWindow userId="ben" features={[]} openPlace={openPlace}>
        <Talk />
      </PersonsWindow>
    </I18nProvider>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Picture' }));
  await screen.findByRole('img', { name: 'The boat' });
  fireEvent.click(screen.getByRole('button', { name: 'Close image preview' }));
  fireEvent.click(screen.getByRole('button', { name: 'Ada' }));
  await expect.poll(() => openPlace.mock.calls).toMatchObject([[{ view: 'profile', member: { userId: 'ada' } }]]);
  // Whoever signs out there is led nowhere.
  unmount();
  expect(openPlace).toHaveBeenCalledOnce();
});
