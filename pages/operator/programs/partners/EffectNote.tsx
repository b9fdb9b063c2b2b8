import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './EffectNote.css';

/** Stands in every dialog that records something about a partner: nothing of it binds them or costs money. */
export function EffectNote() {
  const { t } = useTranslation('programs');
  return <small className="operator-effect-note">{t('writer.effect')}</small>;
}
