import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Button, ButtonRow } from '@/components/Button';
import { FormButtons } from '@/components/FormButtons';
import { Header } from '@/components/Header';
import { IconButton } from '@/components/IconButton';
import { LoadingScreen } from '@/components/LoadingScreen';
import { Reason } from '@/components/Reason';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { NoticeSheet } from '@/components/sheets/NoticeSheet';
import { Tabs } from '@/components/Tabs';
import { Text } from '@/components/Text';
import { Toast } from '@/components/Toast';
import { radius, space, typography } from '@/components/theme';
import { keysOf } from '@/utils/keysOf';
import { Held, Section } from './Section';

const nothing = () => undefined;

export const Type = () => (
  <Section title="Type">
    <View style={styles.lines}>
      {keysOf(typography).map((variant) => (
        <Text key={variant} variant={variant}>
          {variant}: 148 cattle in the North Meadow
        </Text>
      ))}
    </View>
  </Section>
);

export const Buttons = () => (
  <Section title="Buttons">
    <Button label="Perform activity" onPress={nothing} />
    <ButtonRow>
      <Button look="secondary" label="Cancel" onPress={nothing} />
      <Button look="outline" icon="plus" label="Add" onPress={nothing} />
    </ButtonRow>
    <ButtonRow>
      <Button label="Loading" loading />
      <Button label="Disabled" disabled />
    </ButtonRow>
    <ButtonRow>
      <Button look="danger" icon="delete" label="Delete" onPress={nothing} />
      <Button look="quiet" label="Forgot password?" onPress={nothing} />
    </ButtonRow>
    <Button label="A label that is much too long to stand on one line of a small phone" />
    <FormButtons onCancel={nothing} onSave={nothing} offline />
  </Section>
);

export const TopBars = () => (
  <Section title="Bars">
    <View style={styles.frame}>
      <Header
        title="Cattle (148)"
        onMenu={nothing}
        right={<IconButton icon="filter" label="Filter" badge={2} onPress={nothing} />}
      />
    </View>
    <View style={styles.frame}>
      <Header
        title="A title that is too long for the bar"
        onBack={nothing}
        right={<Button look="quiet" label="Clear all" onPress={nothing} />}
      />
    </View>
    <Held start={0}>
      {(index, setIndex) => (
        <Tabs
          tabs={[
            { key: 'profile', name: 'Profile' },
            { key: 'timeline', name: 'Timeline' },
          ]}
          index={index}
          onPress={setIndex}
        />
      )}
    </Held>
  </Section>
);

export const Notices = () => (
  <Section title="Notices">
    <Toast text="Activity saved for 7 animals" />
    <Toast kind="error" text="We can't reach our network right now." onClose={nothing} />
    <Banner text="A filter has been applied to display calves." />
    <Banner kind="warning" text="3 animals are not eligible for this activity." />
    <Banner kind="error" text="2 pictures could not be sent." />
    <Reason text="No Internet Connection" />
  </Section>
);

export function Sheets() {
  const [open, setOpen] = useState<'question' | 'deletion' | 'notice'>();
  const close = () => setOpen(undefined);
  return (
    <Section title="Sheets">
      <ButtonRow>
        <Button look="secondary" label="Question" onPress={() => setOpen('question')} />
        <Button look="secondary" label="Deletion" onPress={() => setOpen('deletion')} />
      </ButtonRow>
      <Button look="secondary" label="Notice" onPress={() => setOpen('notice')} />
      <View style={styles.loader}>
        <LoadingScreen message="Data Sync in progress..." />
      </View>
      <ConfirmSheet
        open={open === 'question'}
        onClose={close}
        warningIcon
        title="Sign Out"
        message="Are you sure you want to sign out?"
        warning="You have unsynced data and signing out may result in data loss."
        confirmLabel="Confirm"
        cancelLabel="Cancel"
        onConfirm={nothing}
      />
      <ConfirmSheet
        open={open === 'deletion'}
        onClose={close}
        danger
        title="Delete animal"
        message="A-104 will be removed from your herd."
        confirmLabel="Delete"
        cancelLabel="Cancel"
        onConfirm={nothing}
      />
      <NoticeSheet
        open={open === 'notice'}
        onClose={close}
        text="A-104 is ineligible for Weaning activity. Please select a different animal."
        button="Back to listing"
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.s },
  loader: { height: 300, borderRadius: radius.card, overflow: 'hidden' },
  frame: { borderRadius: radius.card, overflow: 'hidden' },
});
