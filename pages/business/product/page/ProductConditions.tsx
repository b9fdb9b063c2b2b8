import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import type { ProductConfiguration } from '../resolveProductConfiguration.ts';

type Title = 'shipping' | 'returns' | 'warranty' | 'terms' | 'cancellation' | 'access';
type Usual = readonly [kind: string, title: Title, icon: IconName];

/** What people want to know before they buy, also when the business has left it out. */
function listUsual(productType: string): readonly Usual[] {
  if (productType === 'physical_product') {
    return [
      ['shipping', 'shipping', 'truck'],
      ['returns', 'returns', 'refresh'],
      ['warranty', 'warranty', 'shield'],
    ];
  }
  return [
    [productType === 'subscription' ? 'subscription' : 'service', 'terms', 'paperclip'],
    ['returns', 'cancellation', 'refresh'],
    ['digital', 'access', 'lock'],
  ];
}

interface ProductConditionsProps extends Pick<ProductConfiguration, 'conditions'> {
  productType: string;
}

export function ProductConditions({ productType, conditions }: ProductConditionsProps) {
  const { t } = useTranslation('products');
  const usual = listUsual(productType);
  const shown = usual.map(([kind]) => conditions.find(one => one.kind === kind));
  const others = conditions.filter(one => !shown.includes(one));
  return (
    <div className="business-product-conditions">
      {usual.map(([kind, title, icon], index) => (
        <Condition key={kind} icon={icon} title={t(`condition.${title}`)} given={shown[index]} />
      ))}
      {others.map(other => (
        <Condition key={other.id} icon="document" title={other.title} given={other} />
      ))}
      <small>{t('seller.disclosure')}</small>
    </div>
  );
}

interface ConditionProps {
  icon: IconName;
  title: string;
  given: ProductConfiguration['conditions'][number] | undefined;
}

function Condition({ icon, title, given }: ConditionProps) {
  const { t } = useTranslation('products');
  return (
    <section>
      <Icon name={icon} size={18} />
      <h3 aria-level={3 - use(HeadingLift)}>{title}</h3>
      <p>{given?.text || t('condition.missing')}</p>
      {given?.publicUrl && <OutsideLink href={given.publicUrl}>{t('condition.open')}</OutsideLink>}
    </section>
  );
}
