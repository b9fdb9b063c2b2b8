import type { ScreenCaptureSource } from '#contract/exchanges/captureExchanges.ts';
import type { Translator } from '#i18n/locales/messages.ts';

const display = /^Display (?<number>\d+) \((?<size>\d+×\d+)\)(?<primary> · Primary)?$/;
const all = /^All displays \((?<count>\d+)\)$/;

/** The host names displays in English. Windows bear the names that their programs give them. */
export function nameScreen({ type, name }: Pick<ScreenCaptureSource, 'type' | 'name'>, t: Translator<'voice'>): string {
  if (type !== 'screen') return name;
  const { number, size, primary } = display.exec(name)?.groups ?? {};
  if (number && size) return t(primary ? 'picker.primaryDisplay' : 'picker.display', { number, size });
  const { count } = all.exec(name)?.groups ?? {};
  return count ? t('picker.allDisplays', { number: count }) : name;
}
