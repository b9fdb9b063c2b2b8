import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { ProductCatalogue } from '../../catalogue/ProductCatalogue.tsx';
import type { BusinessRecord } from '../../contract/businessRecord.ts';
import { BusinessPosts } from '../../posts/BusinessPosts.tsx';

interface BusinessSectionsProps {
  business: BusinessRecord;
  categoryId: string | null;
  onCategory(categoryId: string | null): void;
}

/** What a business sells, and what it writes. */
export function BusinessSections({ business, categoryId, onCategory }: BusinessSectionsProps) {
  const { t } = useTranslation('business');
  const [section, setSection] = useState<'products' | 'posts'>('products');
  return (
    <Tabs
      className="business-page-sections"
      label={t('sections.aria')}
      value={section}
      onChange={setSection}
      options={[
        { value: 'products', label: t('sections.products') },
        { value: 'posts', label: t('posts.title') },
      ]}
    >
      {section === 'posts' ? (
        <BusinessPosts business={business} />
      ) : (
        <ProductCatalogue businessSlug={business.slug} categoryId={categoryId} onCategory={onCategory} />
      )}
    </Tabs>
  );
}
