import { Tabs as Group } from '@base-ui/react/tabs';
import type { ReactNode } from 'react';
import { Count, Dot } from '#ui/controls/Count.tsx';
import type { ChoiceProps } from './option.ts';
import './Tabs.css';

interface TabsProps<Value extends string> extends ChoiceProps<Value> {
  /** What the chosen tab shows. */
  children?: ReactNode | undefined;
}

/** The sections of a page. */
export function Tabs<Value extends string>({ options, value, onChange, label, className, children }: TabsProps<Value>) {
  return (
    <Group.Root className={className} value={value} onValueChange={onChange}>
      <Group.List className="ui-tabs" aria-label={label} activateOnFocus>
        {options.map(option => (
          <Group.Tab key={option.value} value={option.value} disabled={option.disabled}>
            {option.label}
            {option.count !== undefined && <Count value={option.count} calm />}
            {option.news && <Dot label={option.news} />}
          </Group.Tab>
        ))}
      </Group.List>
      {children && value && <Group.Panel value={value}>{children}</Group.Panel>}
    </Group.Root>
  );
}
