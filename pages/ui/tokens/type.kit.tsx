import type { KitSection } from '#ui/kit/kitSection.ts';
import './tokens.kit.css';

const sizes = [
  ['Greeting', '2xl', 700, '30/36'],
  ['Page title', 'xl', 650, '22/28'],
  ['Pane title', 'lg', 650, '17/24'],
  ['Messages and posts', 'read', 400, '15/22'],
  ['Rows and controls', 'md', 550, '14/20'],
  ['Hints, second lines', 'sm', 400, '13/18'],
  ['Times, counts, captions', 'xs', 400, '12/16'],
] as const;

const Type = () => (
  <ul className="ui-kit-type">
    {sizes.map(([use, size, weight, measure]) => (
      <li key={size}>
        <span style={{ font: `${weight} var(--text-${size})` }}>{use}</span>
        {size} {measure}
      </li>
    ))}
  </ul>
);

export const section: KitSection = { title: 'Type', order: 406, Sample: Type };
