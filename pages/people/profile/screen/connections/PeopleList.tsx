import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { openProfile } from '../../../opening/openProfile.ts';
import type { FriendPerson } from '../../../relations/friendState.ts';
import { PersonRow } from '../../../search/PersonRow.tsx';
import type { PeoplePages } from './usePeoplePages.ts';

interface PeopleListProps<Row> {
  pages: PeoplePages<Row>;
  /** Stands above the people. */
  heading?: ReactNode;
  empty: ReactNode;
  /** What one can do with somebody. */
  children(row: Row): ReactNode;
  /** Before somebody's profile opens. */
  onLeave?(): void;
}

/** People a page at a time, each with a way to their profile. */
export function PeopleList<Row extends FriendPerson>(props: PeopleListProps<Row>) {
  const { pages, heading, empty, children, onLeave } = props;
  const { t } = useTranslation('feed');
  const shell = useShell();
  return (
    <WhenLoaded loaded={pages.people} topic="connectionsRefusal" skeleton={heading ? null : undefined}>
      {({ rows, hasMore }) =>
        rows.length || hasMore ? (
          <section>
            {heading}
            <ul className="people-rows">
              {rows.map(row => (
                <PersonRow
                  key={row.userId}
                  person={row}
                  detail={`@${row.username}`}
                  size={36}
                  onOpen={() => {
                    onLeave?.();
                    void openProfile(shell, row.userId, row);
                  }}
                >
                  {children(row)}
                </PersonRow>
              ))}
            </ul>
            {hasMore && (
              <Button busy={pages.isReadingMore} onClick={() => void pages.readMore()}>
                {t('loadMore')}
              </Button>
            )}
          </section>
        ) : (
          empty
        )
      }
    </WhenLoaded>
  );
}
