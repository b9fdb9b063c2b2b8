import type { ReactNode } from 'react';
import type { Option } from '#ui/choices/option.ts';
import { Icon } from '#ui/icons/Icon.tsx';

/** What a list of options shows in each of its rows; `chosen` is the mark of the widget library. */
export const OptionRow = ({ option, chosen }: { option: Option; chosen: ReactNode }) => (
  <>
    {option.icon && <Icon name={option.icon} size={18} />}
    <span lang={option.lang}>
      {option.label}
      {option.hint && <small>{option.hint}</small>}
    </span>
    {chosen}
  </>
);
