import { useState } from 'react';
import { useFresh } from '#business/contract/useFresh.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { rootSupportService } from '../rootSupportService.ts';
import { supportDeskText } from '../supportDeskText.ts';

interface EntryTextProps {
  ticketId: string;
  entryId: string;
  isOpenAtFirst: boolean;
}

/** What somebody wrote, for those who want to read it. */
export function EntryText({ ticketId, entryId, isOpenAtFirst }: EntryTextProps) {
  const { t } = supportDeskText.useTexts();
  const [isOpen, setOpen] = useState(isOpenAtFirst);
  const preview = useFresh(isOpen ? entryId : undefined, () => rootSupportService.getEntryPreview(ticketId, entryId));
  useFailure(preview);
  const verb = (act: () => void) => (
    <Button size="s" kind="quiet" onClick={act}>
      {t('preview')}
    </Button>
  );
  if (!isOpen) return verb(() => setOpen(true));
  if (preview.state === 'waiting') {
    return (
      <>
        <Heard>{t('loading.entry')}</Heard>
        <Skeleton shape="line" rows={1} />
      </>
    );
  }
  if (preview.state === 'failed') {
    return (
      <>
        <em role="status">{t('previewFailed')}</em> {verb(preview.reload)}
      </>
    );
  }
  const { text, truncated } = preview.data.data;
  return (
    <>
      <p dir="auto">{text}</p>
      {truncated && <small>{t('previewShortened')}</small>}
    </>
  );
}
