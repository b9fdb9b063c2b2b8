import { type ReactNode, type SyntheticEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { LegalDocumentModal } from './LegalDocumentModal.tsx';
import {
  PERSONAL_DATA_NOTICE_MODES,
  PERSONAL_DATA_NOTICE_TEXTS,
  type PersonalDataNoticeContext,
} from './notices/personalDataNoticeTexts.ts';
import './PersonalDataNotice.css';

interface PersonalDataNoticeProps {
  context: PersonalDataNoticeContext;
  /** On the account site the document opens in a tab of its own. */
  surface?: 'desktop' | 'account';
  /** Said in place of the context's text. */
  children?: ReactNode;
}

const documentName = 'KVKK aydınlatma ve gizlilik metni';

/** Says in forms what becomes of personal data: in Turkish, as the law there asks, whatever the interface speaks. */
export function PersonalDataNotice({ context, surface = 'desktop', children }: PersonalDataNoticeProps) {
  const { t, locale } = useTranslation('auth');
  const [isOpen, setOpen] = useState(false);
  const mode = children ? 'full' : PERSONAL_DATA_NOTICE_MODES[context];
  if (mode === 'none') return null;
  return (
    <aside
      role="note"
      lang="tr"
      aria-label="Kişisel verilerin işlenmesi"
      className={`personal-data-notice account-data-notice ${mode === 'compact' ? 'is-compact' : ''}`}
    >
      {locale !== 'tr' && <p lang={locale}>{t('legal.notice.why')}</p>}
      <p>{children ?? PERSONAL_DATA_NOTICE_TEXTS[context]}</p>
      {surface === 'account' ? (
        <a href="/legal/privacy" target="_blank" rel="noopener noreferrer">
          {documentName} (yeni sekmede)
        </a>
      ) : (
        <button type="button" aria-haspopup="dialog" onClick={() => setOpen(true)}>
          {documentName}
        </button>
      )}
      {isOpen && <DocumentLayer onClose={() => setOpen(false)} />}
    </aside>
  );
}

const keepInside = (event: SyntheticEvent) => event.stopPropagation();

/** Events of a portal travel on to the screen that opened it, whose dialog may close on them. */
const DocumentLayer = ({ onClose }: { onClose: () => void }) =>
  createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: it handles nothing
    // biome-ignore lint/a11y/useKeyWithClickEvents: it handles nothing
    <div className="personal-data-document-layer" onMouseDown={keepInside} onClick={keepInside} onPaste={keepInside}>
      <LegalDocumentModal documentId="privacy" onClose={onClose} />
    </div>,
    document.body,
  );
