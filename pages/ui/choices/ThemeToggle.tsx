import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './ThemeToggle.css';

type Theme = 'light' | 'dark';

interface ThemeToggleProps {
  theme: Theme;
  onThemeChange?: ((next: Theme) => void) | undefined;
  /** Takes the place of `onThemeChange` for an owner that works out the next theme by itself. */
  onToggleTheme?: (() => void) | undefined;
  /** Without the name of the current theme. */
  compact?: boolean | undefined;
  className?: string | undefined;
}

export function ThemeToggle({ theme, onThemeChange, onToggleTheme, compact, className = '' }: ThemeToggleProps) {
  const texts = useUiTexts();
  const isDark = theme === 'dark';
  const label = isDark ? texts.useLightTheme : texts.useDarkTheme;
  return (
    <button
      type="button"
      className={`ui-theme-toggle ${className}`}
      aria-label={label}
      aria-pressed={isDark}
      data-tooltip={label}
      onClick={onToggleTheme ?? (() => onThemeChange?.(isDark ? 'light' : 'dark'))}
    >
      <span className="ui-theme-toggle-track">
        <Icon name="sun" size={13} filled={!isDark} />
        <Icon name="moon" size={13} filled={isDark} />
      </span>
      {!compact && (isDark ? texts.darkTheme : texts.lightTheme)}
    </button>
  );
}
