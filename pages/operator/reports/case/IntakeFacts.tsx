import type { ShownProduct } from '#business/product/shownProduct.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';

interface IntakeFactsProps {
  intakeId: string;
  /** The product just as that person saw it. */
  target: ShownProduct | null;
}

/** By which what one person has reported can be found elsewhere. */
export function IntakeFacts({ intakeId, target }: IntakeFactsProps) {
  const { t } = useTranslation('reportDesks');
  const fact = (label: string, value: string | null) => ({ label, value: <bdi>{value ?? t('notSpecified')}</bdi> });
  return (
    <KeyValue
      rows={[
        fact(t('field.intake'), intakeId),
        ...(target
          ? [
              fact(t('field.product'), target.productId),
              fact(t('field.revision'), target.revisionId),
              fact(t('field.variantOf'), target.variantId),
              fact(t('field.country'), target.countryCode),
            ]
          : []),
      ]}
    />
  );
}
