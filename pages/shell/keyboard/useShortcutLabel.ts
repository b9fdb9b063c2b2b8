import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { formatShortcutLabel } from './formatShortcutLabel.ts';
import { type ShortcutAction, shortcutService } from './shortcutService.ts';

/** The keys of an action as the person has set them. */
export function useShortcutLabel(action: ShortcutAction): string {
  const label = useStoreValue(shortcutService, bindings => bindings.find(one => one.action === action)?.label ?? '');
  return formatShortcutLabel(useLocale(), label);
}
