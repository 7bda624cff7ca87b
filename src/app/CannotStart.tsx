import { Button } from '@/components/Button';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';

interface Props {
  failure: unknown;
  onRetry: () => void;
}

/** Nothing can be kept without the phone's memory, so nothing else is offered. */
export function CannotStart({ failure, onRetry }: Props) {
  return (
    <Screen footer={<Button label="Try again" onPress={onRetry} />}>
      <Text variant="title" role="heading">
        Your ranch's data can't be opened
      </Text>
      <Text>{failure instanceof Error ? failure.message : 'The phone may be out of space.'}</Text>
    </Screen>
  );
}
