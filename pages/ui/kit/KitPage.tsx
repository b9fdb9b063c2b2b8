import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { TooltipRegion } from '#ui/layers/Tooltip.tsx';
import { AppearanceSwitches } from './AppearanceSwitches.tsx';
import type { KitSection } from './kitSection.ts';
import './KitPage.css';

const found = import.meta.glob<KitSection>('../*/*.kit.tsx', { eager: true, import: 'section' });
const sections = Object.values(found).sort((a, b) => a.order - b.order);

/** Every widget in all its states, for people who build with them. No part of the product. */
export function KitPage() {
  return (
    <main className="ui-kit">
      <header>
        <BrandMark size={38} />
        <div>
          <h1>Corvela kit</h1>
          <small>Every recurring widget in its states</small>
        </div>
        <AppearanceSwitches />
      </header>
      <div className="ui-kit-columns">
        {sections.map(({ title, wide, Sample }) => (
          <section key={title} data-wide={wide}>
            <h2>{title}</h2>
            <div className="ui-kit-sample">
              <Sample />
            </div>
          </section>
        ))}
      </div>
      <ToastRegion />
      <TooltipRegion />
    </main>
  );
}
