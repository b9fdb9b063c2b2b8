import type { ThemeMode } from '#core/settings/settingsDocument.ts';
import './ThemePicture.css';

/** The window in small, in the colours of the theme. That of the system shows both. */
export const ThemePicture = ({ mode }: { mode: ThemeMode }) => (
  <span className="ui-theme-picture" aria-hidden="true">
    {mode !== 'dark' && <Window theme="light" />}
    {mode !== 'light' && <Window theme="dark" />}
  </span>
);

const Window = ({ theme }: { theme: 'light' | 'dark' }) => (
  <span data-theme={theme}>
    <span />
    <span>
      <i />
      <i />
      <i />
    </span>
  </span>
);
