import { useEffect } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { tellOnce } from '../contract/tellOnce.ts';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { useBusinessNews } from '../owner/useBusinessNews.ts';
import { CategorySlotEditor } from './arranging/CategorySlotEditor.tsx';
import { useCategoryWorkspace } from './arranging/useCategoryWorkspace.ts';
import { TaxonomyPublicationPanel } from './publishing/TaxonomyPublicationPanel.tsx';
import { useTaxonomyPublication } from './publishing/useTaxonomyPublication.ts';
import { useDeclaration } from './suggesting/useDeclaration.ts';
import './CategoriesHost.css';

/** Where those who write the products of a business sort them, and show everybody how. */
export function CategoriesHost({ business, onWork }: Pick<OwnerSectionProps, 'business' | 'onWork'>) {
  const { organizationId } = business;
  const publishing = useTaxonomyPublication(organizationId);
  const draft = useCategoryWorkspace(organizationId, publishing.loaded.reload);
  const isPending = draft.isBusy || publishing.isBusy;
  const declaration = useDeclaration();
  const { isDirty } = declaration;
  useEffect(() => onWork({ dirty: isDirty, pending: isPending }), [onWork, isDirty, isPending]);
  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  useReloadAfter(useBusinessNews('categoryReview', organizationId), publishing.loaded.reload);
  useFailure(draft.loaded);
  useFailure(publishing.loaded);
  const [list, standing] = tellOnce(draft.loaded, publishing.loaded);
  return (
    <div className="business-categories">
      <div>
        <CategorySlotEditor
          organizationId={organizationId}
          draft={{ ...draft, loaded: list }}
          declaration={declaration}
        />
      </div>
      <aside>
        <TaxonomyPublicationPanel business={business} publishing={{ ...publishing, loaded: standing }} />
      </aside>
    </div>
  );
}
