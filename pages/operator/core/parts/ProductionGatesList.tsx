/*
 * Renders one row for each feature, with a tag that says whether it is open.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { CoreItem } from '../coreRecords.ts';
import { writeWord } from '../writeWord.ts';

/** Which features everybody has, and which nobody. */
export function ProductionGatesList({ gates }: { gates: readonly CoreItem[] }) {
  const { t, locale } = useTranslation('operations');
  // Only the status "enabled" counts as open; every other word is shown as closed. An empty list
  // renders nothing, so callers show their own notice.
  return gates.map(({ id, label, status }) => (
    <ListRow
      key={id}
      title={writeWord(label, locale)}
      end={
        <Tag size="m" tone={status === 'enabled' ? 'success' : 'neutral'}>
          {t(status === 'enabled' ? 'gate.open' : 'gate.closed')}
        </Tag>
      }
    />
  ));
}
