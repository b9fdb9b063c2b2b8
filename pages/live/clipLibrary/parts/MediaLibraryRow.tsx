import { type ReactNode, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import type { PagedLibrary } from '../../clips/usePagedLibrary.ts';
import { clipsText } from '../../texts/clipsText.ts';
import './MediaLibraryRow.css';

interface MediaLibraryRowProps<Item> {
  title: string;
  library: PagedLibrary<Item>;
  /** Stands beside the title. */
  beside?: ReactNode;
  /** Call `leave` before going to the item: the list of all of them closes then. */
  children: (item: Item, leave: () => void) => ReactNode;
}

/** They are in view anyway. */
const fewEnough = 3;

/** What somebody or some place has to show, in a lane, and all of it on demand. */
export function MediaLibraryRow<Item extends { readonly id: string }>({
  title,
  library,
  beside,
  children,
}: MediaLibraryRowProps<Item>) {
  const { t } = clipsText.useTexts();
  const [isOpen, setOpen] = useState(false);
  const { items, nextCursor } = library.page;
  const close = () => setOpen(false);
  if (!items.length) return null;
  return (
    <section className="clips-row" aria-label={title}>
      <HorizontalMediaRail
        as="ul"
        leftLabel={t('library.left')}
        rightLabel={t('library.right')}
        heading={
          <>
            <h2>{title}</h2>
            {items.length > fewEnough && (
              <Button kind="quiet" size="s" onClick={() => setOpen(true)}>
                {t('library.seeAll')}
              </Button>
            )}
            {beside}
          </>
        }
      >
        {items.map(item => (
          <li key={item.id}>{children(item, close)}</li>
        ))}
      </HorizontalMediaRail>
      <Dialog open={isOpen} size="l" title={title} onClose={close}>
        <ul className="clips-all">
          {items.map(item => (
            <li key={item.id}>{children(item, close)}</li>
          ))}
        </ul>
        {library.error && <ErrorRetryCard onRetry={() => library.refresh(nextCursor)} />}
        {nextCursor !== null && !library.error && (
          <Button busy={library.loading} onClick={() => library.refresh(nextCursor)}>
            {t('library.more')}
          </Button>
        )}
      </Dialog>
    </section>
  );
}
