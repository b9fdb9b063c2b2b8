import { type ReactNode, useState } from 'react';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { writePost } from '#feed/posting/writePost.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { SendToPeople } from './dialog/SendToPeople.tsx';
import './ShareDialog.css';

interface ShareDialogProps extends DialogProps {
  /** Whom the link leads to. */
  subjectId: string;
  link: string;
  /** In place of "Share profile". */
  title?: string;
  /** What it says of the link, where that isn't a person's. */
  words?: Readonly<Record<'link' | 'copied' | 'copyFailed' | 'close', string>>;
  /** Further ways for the link. */
  ways?: ReactNode;
  /** What others will see of them. */
  children: ReactNode;
}

/** Where the link to somebody's profile can go, be it a person's or a business's. */
export function ShareDialog({ subjectId, link, title, words, ways, onClose, children }: ShareDialogProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const [status, setStatus] = useState('');

  async function copy() {
    const { ok } = await clipboardService.copyText(link);
    setStatus(ok ? (words?.copied ?? t('reward.shared')) : (words?.copyFailed ?? t('share.copyFailed')));
  }
  function shareInCommunity() {
    onClose();
    writePost(shell, { id: subjectId, text: link });
  }
  return (
    <Dialog
      open
      size="s"
      className="people-share"
      title={title ?? t('share.title')}
      closeLabel={words?.close}
      onClose={onClose}
    >
      <div className="people-share-card">{children}</div>
      <div className="people-share-link">
        <TextInput
          readOnly
          type="url"
          aria-label={words?.link ?? t('share.link')}
          value={link}
          onChange={() => {}}
          onFocus={({ currentTarget }) => currentTarget.select()}
        />
        <Button kind="primary" icon="copy" data-dialog-initial-focus onClick={() => void copy()}>
          {tCommon('address.copy')}
        </Button>
      </div>
      <p role="status">{status}</p>
      {ways}
      {shell.features.screenOf('directMessages') && <SendToPeople link={link} />}
      <button type="button" className="people-share-way" onClick={shareInCommunity}>
        <Icon name="usersThree" />
        {t('share.community')}
        <Icon name="chevronRight" size="sm" />
      </button>
    </Dialog>
  );
}
