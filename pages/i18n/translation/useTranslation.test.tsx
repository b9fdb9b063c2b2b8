/*
 * Checks the translation hooks through what they render. `Greeting` reads a text inside
 * `I18nProvider`, and a rerender with another locale has to change the text and the language of
 * the document. The last two tests go without a provider, where one kind of hook throws and the
 * other takes a fallback language.
 */
import { render, renderHook, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import { bringLanguage } from '../locales/bringLanguage.ts';
import { I18nProvider } from './I18nProvider.tsx';
import { useLocale, useTranslation, useTranslationWithFallbackLocale } from './useTranslation.ts';

afterEach(() => void vi.restoreAllMocks());

function Greeting() {
  const { t } = useTranslation('auth');
  return <h1>{t('login.title')}</h1>;
}

const greetingIn = (locale: UiLanguageCode) => (
  <I18nProvider locale={locale}>
    <Greeting />
  </I18nProvider>
);

it('tells the document its language', () => {
  const { rerender } = render(greetingIn('tr'));
  expect(document.documentElement).toMatchObject({ lang: 'tr', dir: 'ltr' });
  rerender(greetingIn('pt'));
  expect(document.documentElement.lang).toBe('pt-PT');
});

it('changes the texts with the language', async () => {
  // The German texts have to be there beforehand, as the heading is read right after the rerender,
  // without waiting.
  await bringLanguage('de');
  const { rerender } = render(greetingIn('en'));
  expect(screen.getByRole('heading').textContent).toBe('Welcome back');
  rerender(greetingIn('de'));
  expect(screen.getByRole('heading').textContent).toBe('Willkommen zurück');
});

it('needs a provider', () => {
  // React logs what a component throws while rendering. The mock keeps these expected errors out
  // of the output until `afterEach` restores the console.
  vi.spyOn(console, 'error').mockReturnValue();
  const message = 'useTranslation must be used within an I18nProvider (mount it near the App root).';
  expect(() => renderHook(() => useTranslation('auth'))).toThrow(message);
  expect(() => renderHook(() => useLocale())).toThrow(message);
});

it('has a form that does without', () => {
  const { result } = renderHook(() => useTranslationWithFallbackLocale('auth', 'fr'));
  expect(result.current.locale).toBe('fr');
  expect(result.current.t('register.error.passwordTooShort', { count: 8 })).toContain('8');
});
