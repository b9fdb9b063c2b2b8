import { useEffect } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useLatestNews } from '#notifications/inbox/useLatestNews.ts';
import { tellOnce } from '../contract/tellOnce.ts';
import type { OwnerSectionProps } from '../owner/ownerSections.ts';
import { CategoryList } from './arranging/CategoryList.tsx';
import { useCategoryDraft } from './arranging/useCategoryDraft.ts';
import { CategoryPublishing } from './publishing/CategoryPublishing.tsx';
import { useCategoryPublishing } from './publishing/useCategoryPublishing.ts';
import './CategoriesSection.css';

/** Where those who write the products of a business sort them, and show everybody how. */
export function CategoriesSection({ business, onWork }: Pick<OwnerSectionProps, 'business' | 'onWork'>) {
  const { organizationId } = business;
  const publishing = useCategoryPublishing(organizationId);
  const draft = useCategoryDraft(organizationId, publishing.loaded.reload);
  const isPending = draft.isBusy || publishing.isBusy;
  useEffect(() => onWork({ pending: isPending }), [onWork, isPending]);
  useEffect(() => () => onWork({ pending: false }), [onWork]);

  const isAbout = ({ localCopy }: NotificationItem) =>
    localCopy?.kind === 'categoryReview' && localCopy.organizationId === organizationId;
  useReloadAfter(useLatestNews(isAbout), publishing.loaded.reload);
  const [list, standing] = tellOnce(draft.loaded, publishing.loaded);
  return (
    <div className="business-categories">
      <div>
        <CategoryList organizationId={organizationId} draft={{ ...draft, loaded: list }} />
      </div>
      <aside>
        <CategoryPublishing business={business} publishing={{ ...publishing, loaded: standing }} />
      </aside>
    </div>
  );
}
