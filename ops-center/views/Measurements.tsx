import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { growthStages } from '../plan/vocabulary.ts';

/** What the application counts by itself, and what nobody is connected to yet. */
export function Measurements() {
  const { t, locale, measured } = usePlanning();
  const counted = (['creatorApplications', 'partnerApplications'] as const).map(name => ({
    label: t(`measure.${name}`),
    value: measured?.[name],
  }));
  const others = growthStages.map(stage => ({ label: t(`growth.${stage}`), value: undefined }));
  return (
    <div className="planning-measures">
      <KeyValue
        rows={[...counted, ...others].map(({ label, value }) => ({
          label,
          value: value === undefined ? <small>{t('notConnected')}</small> : writeNumber(value, locale),
        }))}
      />
    </div>
  );
}
