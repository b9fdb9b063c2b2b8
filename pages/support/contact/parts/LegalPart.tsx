/*
 * Lists the legal documents in their shared order and opens the chosen one as a dialog of the
 * shell. It takes no busy or blocked state, so the rows stay usable while a neighbouring part
 * works.
 */
import { LEGAL_DOCUMENT_ORDER } from '#account/legal/legalDocumentOrder.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { helpSupportCopy } from '../../texts/helpSupportCopy.ts';

/**
 * The import runs only when this function is called, so the dialog's code isn't needed to draw the
 * list.
 */
const loadDocument = async () => (await import('#account/legal/LegalDocumentModal.tsx')).LegalDocumentModal;

export function LegalPart() {
  const { t } = helpSupportCopy.useTexts();
  const { dialogs } = useShell();
  return (
    <section>
      <h2>{t('legal.title')}</h2>
      <div>
        {LEGAL_DOCUMENT_ORDER.map(documentId => (
          <ListRow
            key={documentId}
            start={<Icon name="lock" size={18} />}
            title={t(`legal.${documentId}`)}
            end={<Icon name="chevronRight" size="sm" />}
            onClick={() => dialogs.open(loadDocument, { documentId })}
          />
        ))}
      </div>
    </section>
  );
}
