import { type ReactNode, useState } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { type Column, DataTable } from '#ui/data/DataTable.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { DeskPage } from '../center/DeskPage.tsx';
import { useAccessCheck } from '../center/useAccessCheck.ts';
import { useWantedRecord } from '../center/useWantedRecord.ts';
import './DecisionDesk.css';

export interface PaneWays {
  /** It has left the list since it was opened, so there is nothing more to decide. */
  isGone: boolean;
  onChanged: () => void;
  onClose: () => void;
}

interface DecisionDeskProps<Item, Read> {
  title: Extract<MessageKey<'operations'>, `desk.${string}`>;
  /** What the list is called where that says more than the desk's own name. */
  listLabel?: string;
  columns: readonly Column<Item>[];
  load: () => Promise<ServiceResult<Read>>;
  /** What stands beside the list when a row is open. Without it the list is only read. */
  renderPane?: (item: Item, pane: PaneWays) => ReactNode;
  /** What is said of an empty list. */
  empty?: string;
  /** What should stand in the list and can't be read now. */
  missing?: (read: Read) => string | undefined;
  /** What can be done with the whole list, as long as something stands in it. */
  tools?: ReactNode;
  /** Stands above the list, also while that isn't there. */
  children?: ReactNode;
  /** What is said of the list as it is, below that. */
  describe?: (read: Read) => ReactNode;
}

/** A list of so many may be longer than what was sent of it: then a row can also be out of sight. */
const fullList = 50;

/** A list that is short enough to be read whole, of what operators decide about one by one. */
export function DecisionDesk<
  Item extends { readonly id: string },
  Read extends Fresh<readonly Item[]> = Fresh<readonly Item[]>,
>(props: DecisionDeskProps<Item, Read>) {
  const { t } = useTranslation('operations');
  const { title, listLabel, columns, load, renderPane, empty = t('decide.none'), tools, children, describe } = props;
  const { retry } = useUiTexts();
  const label = t(title);
  const [opened, setOpened] = useState<Item>();
  const loaded = useFresh('rows', load);
  useAccessCheck(loaded);

  const read = loaded.data;
  const items = read?.data;
  const missing = read && props.missing?.(read);
  useWantedRecord(items, ({ id }) => id, setOpened);
  // What somebody is about to decide stays before them, even if another operator was faster.
  const listed = items?.find(({ id }) => id === opened?.id);
  const shown = listed ?? opened;
  const isGone = !listed && !missing && items !== undefined && items.length < fullList;
  const table = { label: listLabel ?? label, columns, selectedId: shown?.id, onOpen: renderPane && setOpened };
  return (
    <>
      <DeskPage onRefresh={loaded.reload}>
        {children}
        {read && describe?.(read)}
        {tools && items && items.length > 0 && <div className="operator-decisions-tools">{tools}</div>}
        {missing && (
          <Notice tone="warning" icon="warning" action={{ label: retry, onSelect: loaded.reload }}>
            {missing}
          </Notice>
        )}
        <ScrollArea>
          <WhenLoaded loaded={loaded} skeleton={<DataTable<Item> {...table} rows={[]} state="loading" />}>
            {({ data }) =>
              data.length ? <DataTable<Item> {...table} rows={data} /> : <EmptyRoom scene="letterbox" title={empty} />
            }
          </WhenLoaded>
        </ScrollArea>
      </DeskPage>
      {shown && renderPane?.(shown, { isGone, onChanged: loaded.reload, onClose: () => setOpened(undefined) })}
    </>
  );
}
