import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { AgreementDocument } from '../../agreementRecords.ts';

/** By which an operator knows that two places speak of the same agreement. */
export function DocumentFacts({ document }: { document: AgreementDocument }) {
  const { t } = useTranslation('programs');
  return (
    <KeyValue
      rows={[
        { label: t('agreement.version'), value: document.version },
        { label: t('agreement.language'), value: document.locale.toUpperCase() },
        { label: t('agreement.digest'), value: <bdi>{document.digest}</bdi> },
      ]}
    />
  );
}
