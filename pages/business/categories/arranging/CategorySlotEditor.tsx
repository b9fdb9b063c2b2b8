import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { type DraftCategory, mostCategories } from '../categoryRecords.ts';
import { CategoryAiSetupPanel } from '../suggesting/CategoryAiSetupPanel.tsx';
import type { DeclarationDraft } from '../suggesting/useDeclaration.ts';
import { ArchiveDialog } from './ArchiveDialog.tsx';
import { CategoryCard } from './CategoryCard.tsx';
import { CategoryDialog } from './CategoryDialog.tsx';
import { ChooseProductsDialog } from './ChooseProductsDialog.tsx';
import type { CategoryWorkspaceView } from './useCategoryWorkspace.ts';
import { useProductNames } from './useProductNames.ts';
import './CategorySlotEditor.css';

interface CategoryListProps {
  organizationId: string;
  draft: CategoryWorkspaceView;
  declaration: DeclarationDraft;
}

const dialogs = {
  edit: CategoryDialog,
  choose: ChooseProductsDialog,
  archive: ArchiveDialog,
  suggest: CategoryAiSetupPanel,
} as const;

/** The categories of a business in the order in which everybody would see them. */
export function CategorySlotEditor({
  organizationId,
  draft: { loaded, draft, isBusy, change },
  declaration,
}: CategoryListProps) {
  const { t } = useTranslation('categories');
  const explain = useCoreSocialError();
  const { names, hasFailed } = useProductNames(organizationId);
  const [open, setOpen] = useState<{ what: keyof typeof dialogs; of?: DraftCategory }>();

  async function move(categories: readonly DraftCategory[], from: number, to: number) {
    const categoryIds = categories.map(one => one.categoryId);
    categoryIds.splice(to, 0, ...categoryIds.splice(from, 1));
    const answer = await change({ kind: 'order_categories', categoryIds });
    if (!answer.ok) pushToast(explain(answer.error, true, 'categoryRefusal'), 'info');
  }
  const category = draft?.categories.find(one => one.categoryId === open?.of?.categoryId);
  // What was to be archived is.
  const OpenDialog = open && (category || open.what !== 'archive') ? dialogs[open.what] : undefined;
  const suggest = () => setOpen({ what: 'suggest' });
  return (
    <>
      <WhenLoaded loaded={loaded} skeleton={<Skeleton shape="card" rows={3} />} topic="categoryRead">
        {({ data }) => {
          const { categories, slots } = data;
          const isFree = slots.some(one => one.currentCategoryId === null);
          return (
            <section className="business-category-list" aria-label={t('title')}>
              {categories.length ? (
                <>
                  <GroupHeading
                    count={`${categories.length} / ${mostCategories}`}
                    hint={t('hint')}
                    action={
                      isFree && (
                        <span className="business-category-verbs">
                          <IconButton icon="sparkle" label={t('suggest.verb')} onClick={suggest} />
                          <Button icon="plus" onClick={() => setOpen({ what: 'edit' })}>
                            {t('add')}
                          </Button>
                        </span>
                      )
                    }
                  >
                    {t('heading')}
                  </GroupHeading>
                  <ol>
                    {categories.map((one, index) => (
                      <CategoryCard
                        key={one.categoryId}
                        category={one}
                        names={names}
                        isUnlisted={hasFailed}
                        isBusy={isBusy}
                        onOpen={what => setOpen({ what, of: one })}
                        onUp={index ? () => void move(categories, index, index - 1) : undefined}
                        onDown={
                          index < categories.length - 1 ? () => void move(categories, index, index + 1) : undefined
                        }
                      />
                    ))}
                  </ol>
                </>
              ) : (
                <EmptyRoom
                  scene="shelf"
                  title={t('empty')}
                  text={t('hint')}
                  kind="primary"
                  verb={t('add')}
                  onAct={() => setOpen({ what: 'edit' })}
                >
                  <Button icon="sparkle" onClick={suggest}>
                    {t('suggest.verb')}
                  </Button>
                </EmptyRoom>
              )}
            </section>
          );
        }}
      </WhenLoaded>
      {OpenDialog && draft && (
        <OpenDialog
          key={open?.of?.categoryId}
          category={category ?? open?.of}
          draft={draft}
          names={names}
          change={change}
          declaration={declaration}
          onClose={() => setOpen(undefined)}
        />
      )}
    </>
  );
}
