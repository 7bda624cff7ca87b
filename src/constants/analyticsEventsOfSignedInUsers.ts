/** Analytics events of signed-in users. If a description ends in " : ", the app appends a value. */
export const OFFBOARDING_EVENT_INFO = {
  add_animal: {
    eventName: 'Add_Animal_Click',
    eventDescription:
      'To track how many users initiated adding a new animal record from the Add Animal button.',
  },
  animal_save: {
    eventName: 'Animal_Save_Click',
    eventDescription: 'Saves the current animal record',
  },
  animal_cancel: {
    eventName: 'Animal_Cancel_Click',
    eventDescription: 'Cancels the add/edit operation and returns to the previous view',
  },
  animal_detail_view: {
    eventName: 'Animal_Detail_View',
    eventDescription: 'Opens detailed view of the selected animal record',
  },
  animal_confirm: {
    eventName: 'Animal_Confirm_Click',
    eventDescription: 'Confirms the addition or update of an animal record',
  },
  cattle_delete: {
    eventName: 'Cattle_delete',
    eventDescription: 'To check how many users delete an existing Cattle.',
  },
  timeline_view: {
    eventName: 'Timeline_View',
    eventDescription: 'Displays the timeline of events and activities for the animal',
  },
  pedigree_button_click: {
    eventName: 'pedigree_button_click',
    eventDescription: 'To check how many users clicked on Pedigree Button.',
  },
  pedigree_view: {
    eventName: 'Pedigree_View',
    eventDescription: 'Shows the pedigree information of the selected animal',
  },
  pedigree_screen_spent_time: {
    eventName: 'pedigree_screen_spent_time',
    eventDescription: 'To check how much time user spent on Pedigree Screen.',
  },
  cattle_view: {
    eventName: 'Cattle_View',
    eventDescription: 'Displays detailed information for the selected cattle record',
  },
  cattle_filter: {
    eventName: 'Cattle_filter',
    eventDescription: 'To check how many users applied filters on Cattle.',
  },
  activity_view: {
    eventName: 'Activity_View',
    eventDescription: 'Opens the detailed view of the selected activity',
  },
  activity_cancel: {
    eventName: 'Activity_Cancel_Click',
    eventDescription: 'Cancels the current activity and closes the activity form',
  },
  pasture_cancel_activity: {
    eventName: 'Pasture_Cancel_Activity_Click',
    eventDescription: 'Cancels the ongoing pasture activity and reverts to the previous view',
  },
  pasture_tutorial: {
    eventName: 'Pasture_Tutorial_Click',
    eventDescription: 'Opens the tutorial guide for managing pastures',
  },
  pasture_view: {
    eventName: 'Pasture_view',
    eventDescription: 'To check how many users go into specific Details of an existing Pasture.',
  },
  pasture_edit: {
    eventName: 'Pasture_edit',
    eventDescription: 'To check how many users edit specific Details of an existing Pasture.',
  },
  pasture_cattle_view: {
    eventName: 'Pasture_cattleview',
    eventDescription:
      'To check how many users go into the specific Cattle view of the pasture through the Pasture view screens.',
  },
  group_view: {
    eventName: 'Group_view',
    eventDescription: 'To check how many users go into specific Details of an existing Group.',
  },
  group_edit: {
    eventName: 'Group_edit',
    eventDescription: 'To check how many users edit specific Details of an existing Group.',
  },
  worker_click: {
    eventName: 'worker_click',
    eventDescription: 'To check how many users go to Worker.',
  },
  history_click: {
    eventName: 'history_click',
    eventDescription: 'To check how many users go to history.',
  },
  status_custom: {
    eventName: 'status_custom',
    eventDescription: 'To check how many users check the Status Dashboard for a customer range.',
  },
  type_custom: {
    eventName: 'type_custom',
    eventDescription: 'To check how many users check the Type Dashboard for a customer range.',
  },
  finance_summary: {
    eventName: 'finance_summary',
    eventDescription: 'To check how many users clicked on the tab Finance Summary.',
  },
  finance_history: {
    eventName: 'finance_history',
    eventDescription: 'To check how many users clicked on the tab Finance History.',
  },
  view_finance_summary: {
    eventName: 'view_finance_summary',
    eventDescription: 'To check how many users clicked on view more Finance Summary.',
  },
  income_chart: {
    eventName: 'income_chart',
    eventDescription: 'To check how many users clicked on Income Chart Tab.',
  },
  expense_chart: {
    eventName: 'expense_chart',
    eventDescription: 'To check how many users clicked on Expense Chart Tab',
  },
  add_finance_record: {
    eventName: 'add_finance_record',
    eventDescription: 'To check how many users clicked on Add Record.',
  },
  view_finance_record_details: {
    eventName: 'view_finance_record_details',
    eventDescription: 'To check how many users view the finance record details.',
  },
  select_all_fiance_records: {
    eventName: 'select_all_fiance_records',
    eventDescription: 'To check how many users selected all finance records.',
  },
  delete_fiance_records: {
    eventName: 'delete_fiance_records',
    eventDescription: 'To check how many users deleted finance records.',
  },
  view_profile: {
    eventName: 'view_profile',
    eventDescription: 'To check how many users clicked on the tab Profile.',
  },
  ranch_preferences: {
    eventName: 'ranch_preferences',
    eventDescription: 'To check how many users clicked on the Ranch Preferences.',
  },
  delete_click: {
    eventName: 'delete_click',
    eventDescription: 'To check how many users send in a Delete request.',
  },
  reports_download_excel: {
    eventName: 'Reports_Download_Excel_Click',
    eventDescription: 'Downloads the report in Excel format',
  },
  reports_download_pdf: {
    eventName: 'Reports_Download_PDF_Click',
    eventDescription: 'Downloads the report in PDF format',
  },
  cattle_time: {
    eventName: 'Cattle_time',
    eventDescription: 'Time spent on the Cattle view screens : ',
  },
  pasture_time: {
    eventName: 'Pasture_time',
    eventDescription: 'Time spent on Pasture Management screen : ',
  },
  pasture_view_time: {
    eventName: 'Pasture_viewtime',
    eventDescription: 'Time spent on Pasture Details screen : ',
  },
  pasture_edit_time: {
    eventName: 'Pasture_edittime',
    eventDescription: 'Time spent on edit specific Details of an existing Pasture : ',
  },
  group_time: { eventName: 'Group_time', eventDescription: 'Time spent on Groups screen : ' },
  group_view_time: {
    eventName: 'Group_viewtime',
    eventDescription: 'Time spent on specific Details of an existing Group : ',
  },
  group_edit_time: {
    eventName: 'Group_edittime',
    eventDescription: 'Time spent on Group Details edit screen : ',
  },
  history_time: { eventName: 'history_time', eventDescription: 'Time spent on History screen : ' },
  worker_time: { eventName: 'worker_time', eventDescription: 'Time spent on Worker screen : ' },
  reports: {
    activity_excel_reports: {
      eventName: 'activity_excel_reports',
      eventDescription: 'The downloaded activity excel report is : ',
    },
    cattle_excel_reports: {
      eventName: 'cattle_excel_reports',
      eventDescription: 'The downloaded cattle excel report is : ',
    },
    activity_pdf_reports: {
      eventName: 'activity_pdf_reports',
      eventDescription: 'The downloaded activity pdf report is : ',
    },
    cattle_pdf_reports: {
      eventName: 'cattle_pdf_reports',
      eventDescription: 'The downloaded cattle pdf report is : ',
    },
  },
  calendar_event: {
    create_event_click: {
      eventName: 'create_event_click',
      eventDescription: 'To check how many users clicked on the Create Event button.',
    },
    add_event_click: {
      eventName: 'add_event_click',
      eventDescription: 'To check how many users clicked on the Add Event button.',
    },
    event_update_click: {
      eventName: 'event_update_click',
      eventDescription: 'To check how many users clicked on the Update Event button.',
    },
    cancel_event_click: {
      eventName: 'cancel_event_click',
      eventDescription: 'To check how many users clicked on the Cancel Event button.',
    },
    edit_event_click: {
      eventName: 'edit_event_click',
      eventDescription: 'To check how many users clicked on the Edit Event button.',
    },
    delete_event_click: {
      eventName: 'delete_event_click',
      eventDescription: 'To check how many users clicked on the Delete Event button.',
    },
    event_add_activity_click: {
      eventName: 'event_add_activity_click',
      eventDescription: 'To check how many users clicked on the Add Activity Event button.',
    },
    event_edit_activity_click: {
      eventName: 'event_edit_activity_click',
      eventDescription: 'To check how many users clicked on the Edit Event button.',
    },
    event_mark_as_done_click: {
      eventName: 'event_mark_as_done_click',
      eventDescription: 'To check how many users clicked on the Marked As Done button.',
    },
    event_skip_animal_click: {
      eventName: 'event_skip_animal_click',
      eventDescription: 'To check how many users Skipped the Animal button.',
    },
    event_continue_animal_click: {
      eventName: 'event_continue_animal_click',
      eventDescription: 'To check how many users click on the Continue Animal button.',
    },
  },
} as const;
