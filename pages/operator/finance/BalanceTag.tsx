import { Tag } from '#ui/controls/Tag.tsx';
import { financeText } from './financeText.ts';

/** Whether all Kivo can be accounted for. */
export function BalanceTag({ isBalanced }: { isBalanced: boolean }) {
  const { t } = financeText.useTexts();
  return (
    <Tag size="m" tone={isBalanced ? 'success' : 'warning'}>
      {t(isBalanced ? 'balanced' : 'unbalanced')}
    </Tag>
  );
}
