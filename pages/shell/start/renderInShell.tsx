import { render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { onTestFinished } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import type { Feature } from '../kernel/feature.ts';
import { ShellProvider } from '../kernel/ShellProvider.tsx';
import { createShell } from './createShell.ts';

/**
 * For tests: shows something that reads the shell. The features start if there is a `userId`, and end with the test:
 * what they still wait for would otherwise come in the middle of another test.
 */
export function renderInShell(content: ReactNode, features: readonly Feature[] = [], userId?: string) {
  const shell = createShell({
    features,
    userId: userId ?? 'linus',
    report(failure) {
      throw failure;
    },
  });
  if (userId) {
    shell.start();
    onTestFinished(() => shell.stop());
  }
  const view = render(
    <I18nProvider locale="en">
      <ShellProvider shell={shell}>{content}</ShellProvider>
    </I18nProvider>,
  );
  return { ...view, shell };
}
