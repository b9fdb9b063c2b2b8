import { render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { UserAvatar } from '../people/UserAvatar.tsx';
import { isSafeMediaUrl } from './isSafeMediaUrl.ts';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['https://pictures.example/ada.webp', true],
  [' blob:null/6f1c ', true],
  ['data:image/png;base64,AA', true],
  ['data:text/html,<script>', false],
  ['http://127.0.0.1:55421/storage/ada.webp', true],
  ['http://pictures.example/ada.webp', false],
  ['javascript:alert(1)', false],
  ['assets/logo.png', true],
  ['file:///C:/Corvela/dist/assets/logo.png', true],
  ['file:///C:/Users/ada/secret.png', false],
  ['file://elsewhere.example/share/ada.png', false],
  ['//elsewhere.example/share/ada.png', false],
  ['\\\\elsewhere.example\\share\\ada.png', false],
  ['../../Users/ada/secret.png', false],
  ['', false],
  [null, false],
])('%j in an installed application: %s', (address, isSafe) => {
  vi.spyOn(document, 'baseURI', 'get').mockReturnValue('file:///C:/Corvela/dist/index.html');
  expect(isSafeMediaUrl(address)).toBe(isSafe);
});

test('an avatar skips an address that the page may not load', () => {
  const picture = 'data:image/png;base64,AA';
  const { rerender } = render(<UserAvatar displayName="Ada" pictures={['file://elsewhere.example/a.png', picture]} />);
  expect(screen.getByRole('img', { name: 'Ada' }).querySelector('img')?.src).toBe(picture);
  rerender(<UserAvatar displayName="Ada" pictures={['file://elsewhere.example/a.png']} />);
  expect(screen.getByRole('img', { name: 'Ada' }).querySelector('img')).toBeNull();
});
