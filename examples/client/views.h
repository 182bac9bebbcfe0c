// The example's views. Each turns a property of its view model into a line of the transcript, and returns an empty
// line for a property that it does not show.

#pragma once

#include "transcript.h"

Line RenderHomePage(int property, const framework::Variant& value);
Line RenderInMeetingPage(int property, const framework::Variant& value);
Line RenderMemberList(int property, const framework::Variant& value);
Line RenderVideoGrid(int property, const framework::Variant& value);
Line RenderTimeBar(int property, const framework::Variant& value);
Line RenderChatPanel(int property, const framework::Variant& value);
Line RenderAudioAlert(int property, const framework::Variant& value);
Line RenderSideBar(int property, const framework::Variant& value);
Line RenderSideBarTab(int property, const framework::Variant& value);
