import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Somebody has dropped out for a moment. Who speaks to them knows that they don't hear it. */
export function TileAbsence({ name }: { name: string }) {
  const { t, locale } = useTranslation('meetings');
  const state = t('presence.reconnecting');
  return (
    <small className="meetings-tile-quality" data-quality="poor" data-tooltip={joinLabel(name, state, locale)}>
      <i className="ui-spinner" />
      {state}
    </small>
  );
}
