import { useState } from 'react';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { Labelled } from '#ui/kit/Labelled.tsx';
import { Chip } from './Chip.tsx';
import { ChoiceCards } from './ChoiceCards.tsx';
import { Segmented } from './Segmented.tsx';
import { Swatches } from './Swatches.tsx';
import { ThemeToggle } from './ThemeToggle.tsx';

const filters = [
  { value: 'all', label: 'All' },
  { value: 'unread', label: 'Unread', count: 3 },
  { value: 'requests', label: 'Requests' },
];
const audiences = [
  { value: 'everyone', label: 'Everyone', hint: 'Anybody can join.', icon: 'globe' as const },
  { value: 'invited', label: 'Invited people', hint: 'Only with a link.', icon: 'lock' as const },
];

function Filters() {
  const [filter, setFilter] = useState('all');
  const [audience, setAudience] = useState('everyone');
  const [color, setColor] = useState('#0e8f87');
  const [isToday, setToday] = useState(true);
  const [theme, setTheme] = useState<'light' | 'dark'>('light');
  return (
    <>
      <Segmented label="Filter" options={filters} value={filter} onChange={setFilter} />
      <Labelled>
        <Chip pressed={isToday} onClick={() => setToday(!isToday)}>
          Today
        </Chip>
        <Chip>This week</Chip>
        <Chip onRemove={() => setToday(!isToday)}>ceramics</Chip>
        <Chip disabled>Later</Chip>
      </Labelled>
      <ChoiceCards label="Audience" options={audiences} value={audience} onChange={setAudience} />
      <Swatches
        label="Color"
        colors={['#0e8f87', '#d9601a', '#5468d4']}
        value={color}
        onChange={setColor}
        describe={String}
        customLabel="Choose your own color"
      />
      <ThemeToggle theme={theme} onThemeChange={setTheme} />
    </>
  );
}

export const section: KitSection = { title: 'Filters and cards', order: 425, Sample: Filters };
