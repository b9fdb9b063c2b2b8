/*
 * Shows both versions of each clashing field side by side and asks which side counts. The rows
 * come from describeClashes, and the answer goes to the caller as one boolean: it holds for all
 * the clashes together, not for single fields.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { DataTable } from '#ui/data/DataTable.tsx';
import { productText } from '../productText.ts';
import { type DescribedClash, describeClashes } from './describeClashes.ts';
import type { ProductEditorState } from './editedProduct.ts';
import './ClashChoice.css';

interface ClashChoiceProps {
  edited: ProductEditorState;
  /**
   * True takes one's own words, false those that are saved now.
   */
  onSettle(prefersOwn: boolean): void;
}

/** Others have saved other words for the very same: somebody has to say which of them count. */
export function ClashChoice({ edited, onSettle }: ClashChoiceProps) {
  const { t, locale } = productText.useTexts();
  const shell = useShell();
  // Without a product or a draft the sentence about the present version is still drawn, with empty
  // name and version.
  const { version = '', fields } = edited.product?.draft ?? {};

  // Only this way is confirmed first, since it sets aside what others have saved. If the question
  // is declined, nothing is settled and the choice stays open.
  async function preferOwn() {
    const question = { title: t('clash.question'), body: t('clash.questionBody'), verb: t('clash.confirm') };
    if (await askToConfirm(shell, question)) onSettle(true);
  }
  return (
    <section className="business-clash" aria-label={t('clash.title')} role="alert">
      <h3>{t('clash.title')}</h3>
      <p>{t('clash.body')}</p>
      <p>{t('clash.now', { name: fields?.name ?? '', version })}</p>
      <DataTable<DescribedClash>
        label={t('clash.title')}
        rows={describeClashes(edited, locale)}
        columns={[
          { key: 'label', label: t('clash.field'), render: ({ label }) => label },
          { key: 'own', label: t('clash.yours'), render: ({ own }) => own },
          { key: 'current', label: t('clash.theirs'), render: ({ current }) => current },
        ]}
      />
      <footer>
        <Button onClick={() => onSettle(false)}>{t('clash.current')}</Button>
        <Button onClick={() => void preferOwn()}>{t('clash.own')}</Button>
      </footer>
    </section>
  );
}
