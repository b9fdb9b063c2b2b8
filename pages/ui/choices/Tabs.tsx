import { Tabs as Group } from '@base-ui/react/tabs';
import type { ReactNode } from 'react';
import { Count, Dot } from '#ui/controls/Count.tsx';
import type { ChoiceProps } from './option.ts';
import './Tabs.css';

interface TabsProps<Value extends string> extends ChoiceProps<Value> {
  /** What the chosen tab shows. */
  children?: ReactNode | undefined;
  /** Stands at the end of their line, or above it where there is no room. */
  beside?: ReactNode | undefined;
  /** Names what stands there, for assistive technology. */
  besideLabel?: string;
}

/** The sections of a page. */
export function Tabs<Value extends string>({
  options,
  value,
  onChange,
  label,
  className,
  children,
  beside,
  besideLabel,
}: TabsProps<Value>) {
  const list = (
    <Group.List className="ui-tabs" aria-label={label} activateOnFocus>
      {options.map(option => (
        <Group.Tab key={option.value} value={option.value} disabled={option.disabled} aria-keyshortcuts={option.keys}>
          {option.label}
          {option.count !== undefined && <Count value={option.count} calm />}
          {option.news && <Dot label={option.news} />}
        </Group.Tab>
      ))}
    </Group.List>
  );
  return (
    <Group.Root className={className} value={value} onValueChange={onChange}>
      {beside ? (
        <div className="ui-tabs-line">
          {list}
          <div {...(besideLabel && { role: 'group', 'aria-label': besideLabel })}>{beside}</div>
        </div>
      ) : (
        list
      )}
      {children && value && <Group.Panel value={value}>{children}</Group.Panel>}
    </Group.Root>
  );
}
