import type { KitSection } from '#ui/kit/kitSection.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Chart } from './Chart.tsx';
import { Progress } from './Progress.tsx';
import { StepBar } from './StepBar.tsx';

const Data = () => (
  <>
    <Skeleton shape="message" rows={2} />
    <Progress label="Sending" value={0.45} />
    <Progress label="Waiting" />
    <StepBar label="Step" value={2} max={4} />
    <Chart
      label="Messages and live hours of a year"
      times={['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']}
      series={[
        { label: 'Messages', values: [42, 58, 51, 73, 66, 88, 96, 71, 80, 92, 64, 77] },
        { label: 'Live hours', values: [20, 33, 46, 25, 38, 51, 30, 43, 22, 35, 48, 27] },
      ]}
    />
  </>
);

export const section: KitSection = { title: 'Loading, progress, chart', order: 600, Sample: Data };
