import { useRef, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { withSecondFactor } from '../../center/withSecondFactor.ts';
import { financeText } from '../financeText.ts';
import { type InvoiceKind, invoiceNumber, manualInvoices } from './manualInvoices.ts';

interface InvoiceDocumentDialogProps extends Pick<OperatorDeskProps, 'reportWork'> {
  orderId: string;
  buyer: string;
  onDone: () => void;
  onClose: () => void;
}

/** Takes the document that the portal has made, so that the buyer gets it. */
export function InvoiceDocumentDialog({ orderId, buyer, reportWork, onDone, onClose }: InvoiceDocumentDialogProps) {
  const { t } = financeText.useTexts();
  const shell = useShell();
  const [kind, setKind] = useState<InvoiceKind>('e_arsiv');
  const [number, setNumber] = useState('');
  const [document, setDocument] = useState<File>();
  const file = useRef<HTMLInputElement>(null);
  const isPdf = document === undefined || document.type === 'application/pdf';

  async function submit() {
    if (!document) return undefined;
    reportWork({ dirty: false, pending: true });
    const answer = await withSecondFactor(shell, () => manualInvoices.record(orderId, kind, number, document));
    reportWork({ dirty: false, pending: false });
    return answer;
  }
  return (
    <FormDialog
      size="s"
      title={t('invoice.record')}
      description={buyer}
      verb={t('invoice.save')}
      topic="caseRefusal"
      isComplete={invoiceNumber.test(number) && document !== undefined && isPdf}
      onSubmit={submit}
      onDone={onDone}
      onClose={onClose}
    >
      <Segmented
        fill
        label={t('invoice.kind')}
        value={kind}
        // Called like this in every language.
        options={[
          { value: 'e_arsiv', label: 'e-Arşiv' },
          { value: 'e_fatura', label: 'e-Fatura' },
        ]}
        onChange={setKind}
      />
      <Field label={t('invoice.number')} hint={t('invoice.numberHint')} required>
        <TextInput
          value={number}
          // Copied from a document, it often has blanks around it. A limit would cut its end instead.
          onChange={typed => setNumber(typed.replaceAll(/\s/g, ''))}
          autoComplete="off"
          data-dialog-initial-focus
        />
      </Field>
      <Button icon="document" onClick={() => file.current?.click()}>
        {document?.name ?? t('invoice.choose')}
      </Button>
      {!isPdf && (
        <Notice tone="danger" icon="warning">
          {t('invoice.notPdf')}
        </Notice>
      )}
      <FileInput
        ref={file}
        label={t('invoice.choose')}
        accept="application/pdf"
        onChoose={([chosen]) => setDocument(chosen)}
      />
    </FormDialog>
  );
}
