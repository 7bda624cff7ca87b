import { StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { space } from '@/components/theme';
import { store } from '@/store/store';
import { Buttons, Notices, Sheets, TopBars, Type } from './actions';
import { AllSteps, Charts, Widgets } from './dashboard';
import { Due } from './due';
import { ChoiceFields, DateFields, Pills, TextFields } from './fields';
import { Forms } from './forms';
import { Choosing, Lists } from './lists';
import { Maps } from './maps';
import { Animals, EarTags, Icons, Pictures, Scenes } from './pictures';
import { SampleRanch } from './ranch';
import { Activities, AllChips, AllFacts, Cards, Rows } from './records';
import { Screens } from './screens';

/** Every control in every state, for those who build screens. */
export function Gallery() {
  return (
    <Provider store={store}>
      <Screen wide header={<Header title="Controls" line />}>
        <View style={styles.sections}>
          <TextFields />
          <ChoiceFields />
          <DateFields />
          <Pills />
          <Buttons />
          <Sheets />
          <Notices />
          <TopBars />
          <Rows />
          <Lists />
          <SampleRanch>
            <Choosing />
            <Due />
          </SampleRanch>
          <Screens />
          <Cards />
          <AllChips />
          <AllFacts />
          <Activities />
          <Charts />
          <Widgets />
          <AllSteps />
          <Maps />
          <EarTags />
          <Pictures />
          <Animals />
          <Type />
          <Icons />
          <Scenes />
          <Forms />
        </View>
      </Screen>
    </Provider>
  );
}

const styles = StyleSheet.create({
  sections: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.xxl },
});
