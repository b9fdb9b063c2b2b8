import { app } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { isApprovedAvatarUrl } from './approvedAvatarUrl.ts';

afterEach(() => {
  vi.unstubAllEnvs();
  Object.defineProperty(app, 'isPackaged', { value: false, configurable: true });
});

test.each([
  ['https://project.supabase.co/storage/v1/ada.png', true],
  ['https://supabase.co.example/ada.png', false],
  ['https://evilsupabase.co/ada.png', false],
  ['http://project.supabase.co/ada.png', false],
  ['https://ada:secret@project.supabase.co/ada.png', false],
  ['https://cdn.example/ada.png', true],
  ['https://other.cdn.example/ada.png', false],
  ['http://127.0.0.1:8000/ada.png', false],
  ['file:///etc/passwd', false],
  ['', false],
])('an installed application loads %s: %s', (address, approved) => {
  vi.stubEnv('ZUVAN_APPROVED_CDN_HOSTS', ' , CDN.example');
  Object.defineProperty(app, 'isPackaged', { value: true, configurable: true });
  expect(isApprovedAvatarUrl(address)).toBe(approved);
});
