import { usePlanning } from '../frame/planningContext.ts';

interface FactsProps {
  rows: readonly { label: string; value: string; isWide?: boolean }[];
}

/** What an entry says, under the names of its fields. Texts may be long. */
export function Facts({ rows }: FactsProps) {
  const { t } = usePlanning();
  return (
    <dl className="planning-facts">
      {rows.map(({ label, value, isWide }) => (
        <div key={label} data-wide={isWide}>
          <dt>{label}</dt>
          <dd data-missing={!value}>{value || t('notAdded')}</dd>
        </div>
      ))}
    </dl>
  );
}
